/** Call the result between the pieces of a long work: it lets the page go on whenever that has waited for a frame's time. */
export function createPauses(): () => Promise<void> {
  let last = performance.now();
  return async () => {
    if (performance.now() - last <= 12) return;
    await nextTurn();
    last = performance.now();
  };
}

/**
 * Comes by a message, since browsers let a hidden page's timers run only once a second. WebKit drops the message of a page that the user leaves,
 * and whoever comes back to it needs the timer.
 */
function nextTurn(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    const goOn = () => {
      clearTimeout(late);
      port1.close();
      resolve();
    };
    const late = setTimeout(goOn, 1000);
    port1.onmessage = goOn;
    port2.postMessage(null);
  });
}
