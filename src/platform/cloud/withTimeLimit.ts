/** Does `work` under a signal that aborts after `limitMs`, or together with `outer`. Running out of time fails as a "TimeoutError". */
export async function withTimeLimit<Result>(
  limitMs: number,
  message: string,
  work: (signal: AbortSignal) => Promise<Result>,
  outer?: AbortSignal,
): Promise<Result> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(new DOMException(message, 'TimeoutError')), limitMs);
  try {
    return await work(outer ? AbortSignal.any([outer, limit.signal]) : limit.signal);
  } catch (failure) {
    // The work may report its abort in words of its own.
    throw limit.signal.aborted && !outer?.aborted ? limit.signal.reason : failure;
  } finally {
    clearTimeout(timer);
  }
}
