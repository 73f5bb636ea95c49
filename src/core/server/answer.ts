/**
 * What came of asking a server for something. Nothing but `done` is ever a success: `refused` carries the server's own
 * message, `failed` means that no usable answer came (no network, an error status, a body of another form).
 */
export type Answer<T> =
  { kind: 'done'; data: T } | { kind: 'refused'; message: string; status: unknown; data: T } | { kind: 'failed'; error: Error };

/** An id of the back office: some calls answer it as a number, others as a text. */
export type Id = string | number;

/** A number that may travel as a text: read it with a decimal parse. */
export type Numeric = string | number;
