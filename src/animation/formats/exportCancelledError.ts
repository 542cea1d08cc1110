/** What every export ends with once its signal has fired. */
export function exportCancelledError(): Error {
  return new DOMException('Экспорт отменён', 'AbortError');
}

export function throwIfExportAborted(signal: AbortSignal): void {
  if (signal.aborted) throw exportCancelledError();
}

/** The promise's own outcome, or the cancelled export as soon as the signal fires. */
export async function unlessCancelled<Result>(signal: AbortSignal, work: Promise<Result>): Promise<Result> {
  const settled = new AbortController();
  const cancelled = new Promise<never>((_, reject) => {
    const cancel = () => reject(exportCancelledError());
    if (signal.aborted) cancel();
    signal.addEventListener('abort', cancel, { signal: settled.signal });
  });
  return Promise.race([work, cancelled]).finally(() => settled.abort());
}
