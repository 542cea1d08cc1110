/** Why something failed, in the words of a report or of a worker, which doesn't load the app and its `failureMessage`. */
export function reasonOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}
