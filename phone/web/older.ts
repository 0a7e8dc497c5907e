/** iPhones before iOS 18 lack these, and without them nothing is downloaded, played or bought. */
function parse(address: string | URL, base?: string | URL): URL | null {
  try {
    return new URL(address, base);
  } catch {
    return null;
  }
}
URL.parse ??= parse;
URL.canParse ??= (address, base) => Boolean(parse(address, base));
Element.prototype.checkVisibility ??= function checkVisibility(this: Element) {
  return this.getClientRects().length > 0;
};
