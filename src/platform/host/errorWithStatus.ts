/** A failure with the HTTP status of the server's answer, where there was one. 0 means that the server was not reached. */
export function errorWithStatus(message: string, status?: number): Error & { status?: number } {
  return status === undefined ? new Error(message) : Object.assign(new Error(message), { status });
}

/** What the server calls its refusal, for whoever does something about it other than to show it. */
export function refusalCode(failure: unknown): unknown {
  return Object(failure).code;
}

/** The HTTP status that a failure carries. */
export function statusOf(failure: unknown): number | undefined {
  const { status } = (failure ?? {}) as { status?: unknown };
  return typeof status === 'number' ? status : undefined;
}
