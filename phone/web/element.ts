/** An element of the layer's own, which no style sheet of the app reaches. */
export function element<K extends keyof HTMLElementTagNameMap>(
  name: K,
  style: Partial<CSSStyleDeclaration>,
): HTMLElementTagNameMap[K] {
  const made = document.createElement(name);
  Object.assign(made.style, style);
  return made;
}

/** Follows an address as a tap on a link would, so that no empty tab stays. */
export function follow(
  address: string,
  { from = document, download }: { from?: Document; download?: string } = {},
): void {
  const link = from.createElement('a');
  link.href = address;
  link.rel = 'noopener noreferrer';
  if (download !== undefined) link.download = download;
  from.body.append(link);
  link.click();
  link.remove();
}
