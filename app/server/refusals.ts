/** Whether the store itself has refused, rather than failed to tell how it went. */
export function isRefusal(error: unknown): boolean {
  const { status = 0 } = (error as { readonly reply?: { readonly status?: number } }).reply ?? {};
  return status >= 400 && status < 500;
}
