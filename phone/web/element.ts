/** An element of the layer's own, which no style sheet of the app reaches. */
export function element<K extends keyof HTMLElementTagNameMap>(
  name: K,
  style: Partial<CSSStyleDeclaration>,
): HTMLElementTagNameMap[K] {
  const made = document.createElement(name);
  Object.assign(made.style, style);
  return made;
}
