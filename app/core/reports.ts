/** A problem as the store is told of it. */
export interface ErrorReport {
  readonly exceptionString: string;
  readonly exceptionJson: string; // a record as JSON text
  readonly cause: string;
}
