/**
 * Does `work` under a signal that aborts after `limitMs`, or together with `outer`. Running out of time fails as a "TimeoutError".
 * Work that gets on says so by `startAnew`, and has the whole time again.
 */
export async function withTimeLimit<Result>(
  limitMs: number,
  message: string,
  work: (signal: AbortSignal, startAnew: () => void) => Promise<Result>,
  outer?: AbortSignal,
): Promise<Result> {
  const limit = new AbortController();
  const start = () => setTimeout(() => limit.abort(new DOMException(message, 'TimeoutError')), limitMs);
  let timer = start();
  const startAnew = () => {
    clearTimeout(timer);
    timer = start();
  };
  try {
    return await work(outer ? AbortSignal.any([outer, limit.signal]) : limit.signal, startAnew);
  } catch (failure) {
    // The work may report its abort in words of its own.
    throw limit.signal.aborted && !outer?.aborted ? limit.signal.reason : failure;
  } finally {
    clearTimeout(timer);
  }
}
