const AGAIN = 400; // ms within which a tap at the same place belongs to the one before
const NEAR = 24; // px

/**
 * Drops the second half of a double tap that has taken a dialog away with its first: it would reach whatever
 * lies behind, a sample or a price.
 */
export function dropSecondTap(first: MouseEvent) {
  const look = (second: MouseEvent) => {
    const isSame =
      second.timeStamp - first.timeStamp < AGAIN &&
      Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY) < NEAR;
    const isBehind = second.target instanceof Element && !second.target.closest('dialog');
    if (!isSame || !isBehind) return;
    second.preventDefault();
    second.stopPropagation();
  };
  document.addEventListener('click', look, { capture: true, once: true });
}
