/** Keeps a dialog, and the field with the focus, in the part of the window that the phone's keyboard leaves free. */
export function keepAboveKeyboard(dialog: HTMLElement): () => void {
  const view = visualViewport!;
  function fit() {
    if (view.scale > 1) return; // two fingers have enlarged the page
    const below = Math.max(0, innerHeight - view.offsetTop - view.height);
    dialog.style.setProperty('--above', `${view.offsetTop}px`);
    dialog.style.setProperty('--below', `${below}px`);
  }
  function fitWithFocus() {
    fit();
    dialog.querySelector(':focus')?.scrollIntoView({ block: 'nearest' });
  }
  fit();
  view.addEventListener('resize', fitWithFocus);
  view.addEventListener('scroll', fit);
  return () => {
    view.removeEventListener('resize', fitWithFocus);
    view.removeEventListener('scroll', fit);
  };
}
