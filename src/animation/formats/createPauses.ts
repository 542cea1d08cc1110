/** Call the result between the pieces of a long work: it lets the page go on whenever that has waited for a frame's time. */
export function createPauses(): () => Promise<void> {
  let last = performance.now();
  return async () => {
    if (performance.now() - last <= 12) return;
    await new Promise((resolve) => setTimeout(resolve));
    last = performance.now();
  };
}
