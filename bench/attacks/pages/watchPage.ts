import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from 'playwright';

/**
 * Watches a page that has yet to be opened. What it gives ends the watch once the page answers again, and tells for how many milliseconds it
 * didn't at most. On a busy machine all takes longer than it should, so only the time counts in which the browser got to work.
 */
export async function watchPage(page: Page): Promise<() => Promise<number>> {
  await page.addInitScript(noteSlowFrames);
  const session = await page.context().browser()?.newBrowserCDPSession();
  const looks: Look[] = [];
  const look = async () => {
    const { processInfo } = (await session?.send('SystemInfo.getProcessInfo')) ?? { processInfo: [] };
    const painting = processInfo.filter(({ type }) => type === 'renderer' || type === 'GPU');
    looks.push({ moment: Date.now(), work: new Map(painting.flatMap(({ id }) => threadWork(id))) });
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
      const before = looks.findLast(({ moment }) => moment <= start) ?? looks[0];
      const after = looks.find(({ moment }) => moment >= end) ?? looks[looks.length - 1];
      return Math.min(end - start, workBetween(before, after));
    });
    return Math.max(0, ...held);
  };
}

interface Look {
  moment: number;
  /** The milliseconds that each thread has worked until then. */
  work: Map<string, number>;
}

/** The threads of a process. The first is the one that runs the page's scripts. */
function threadWork(processId: number): [thread: string, work: number][] {
  const folder = `/proc/${processId}/task`;
  return readdirSync(folder).map((id) => {
    const [nanoseconds] = readFileSync(`${folder}/${id}/schedstat`, 'utf8').split(' ');
    return [Number(id) === processId ? `script ${id}` : id, Number(nanoseconds) / 1e6];
  });
}

/** A frame waits for the page's scripts, then for the slowest of those who paint it side by side. */
function workBetween(before: Look, after: Look): number {
  const longest = { script: 0, painting: 0 };
  for (const [thread, work] of after.work) {
    const kind = thread.startsWith('script') ? 'script' : 'painting';
    longest[kind] = Math.max(longest[kind], work - (before.work.get(thread) ?? 0));
  }
  return longest.script + longest.painting;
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
