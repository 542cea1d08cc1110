/**
 * WebKit, in Safari and on every iPhone, drops whatever a page asks of its databases while it is being left. Worse, such a page is put aside
 * with its transactions, and every later one waits for them.
 */
export function losesLateRequests(): boolean {
  return globalThis.navigator?.vendor?.startsWith('Apple') ?? false;
}
