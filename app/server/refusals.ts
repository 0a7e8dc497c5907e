/** The status with which the store has answered a request that failed; 0: no answer has come. */
export const getStatus = (error: unknown): number =>
  (error as { readonly reply?: { readonly status?: number } }).reply?.status ?? 0;

/** Whether the store itself has refused, rather than failed to tell how it went. */
export function isRefusal(error: unknown): boolean {
  const status = getStatus(error);
  return status >= 400 && status < 500;
}
