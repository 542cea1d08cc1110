/** Milliseconds: the longest time for which the page could do nothing else while `run` went on. */
export async function longestPause(run: () => unknown): Promise<number> {
  const { port1, port2 } = new MessageChannel();
  let longest = 0;
  let last = performance.now();
  port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    port2.postMessage(null);
  };
  port2.postMessage(null);
  await run();
  port1.close();
  return Math.max(longest, performance.now() - last);
}
