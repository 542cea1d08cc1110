import type { Page } from 'playwright';

/**
 * Watches a page that has yet to be opened. What it gives ends the watch once the page answers again, and tells for how many milliseconds it
 * didn't at most. On a busy machine all takes longer than it should, so only the time counts in which the browser got to work.
 */
export async function watchPage(page: Page): Promise<() => Promise<number>> {
  await page.addInitScript(noteSlowFrames);
  const session = await page.context().browser()?.newBrowserCDPSession();
  /** The milliseconds that the browser has worked until each moment. */
  const work: [moment: number, done: number][] = [];
  const look = async () => {
    const { processInfo } = (await session?.send('SystemInfo.getProcessInfo')) ?? { processInfo: [] };
    work.push([Date.now(), processInfo.reduce((sum, { cpuTime }) => sum + cpuTime * 1000, 0)]);
  };
  await look();
  const looking = setInterval(() => look().catch(() => {}), 100);
  return async () => {
    const slowFrames = await page.evaluate(async () => {
      for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame);
      return JSON.parse(document.documentElement.dataset.slowFrames ?? '[]') as [number, number][];
    });
    clearInterval(looking);
    await look();
    await session?.detach();
    const held = slowFrames.map(([start, end]) => {
      const before = work.findLast(([moment]) => moment <= start) ?? work[0];
      const after = work.find(([moment]) => moment >= end) ?? work[work.length - 1];
      return Math.min(end - start, after[1] - before[1]);
    });
    return Math.max(0, ...held);
  };
}

/** Runs in the page, from its first moment on, and leaves there when frames began and ended that took long. */
function noteSlowFrames(): void {
  const slowFrames: [start: number, end: number][] = [];
  let last = Date.now();
  // Something has to change, or the browser needn't paint anything for the next frame.
  const mark = document.createElement('i');
  mark.style.cssText = 'position:fixed;width:1px;height:1px;pointer-events:none';
  const goOn = () => {
    const now = Date.now();
    if (now - last > 200) {
      slowFrames.push([last, now]);
      document.documentElement.dataset.slowFrames = JSON.stringify(slowFrames);
    }
    last = now;
    if (!mark.isConnected) document.documentElement.append(mark);
    mark.style.background = `rgb(${now % 255} 0 0)`;
    requestAnimationFrame(goOn);
  };
  requestAnimationFrame(goOn);
}
