/** What went wrong on a walk, and after which last steps. A report that shows only the message still tells both. */
export function walkFailure(seed: number, log: readonly string[], failure: unknown): Error {
  const reason = failure instanceof Error ? failure.message : String(failure);
  const steps = log.slice(-30).join('\n');
  return new Error(`${reason}\nWALK_SEED=${seed}, step ${log.length}, after\n${steps}`, { cause: failure });
}
