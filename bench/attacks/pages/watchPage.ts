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
    looks.push({ moment: Date.now(), threads: new Map(painting.flatMap(({ id, type }) => threadTimes(id, type))) });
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
  threads: Map<string, ThreadTimes>;
}

/** Milliseconds since the thread began. */
interface ThreadTimes {
  worked: number;
  /** While others had the processor. */
  waited: number;
}

/** The threads of a process but those of workers, for which no frame waits. The first of a renderer runs the page's scripts. */
function threadTimes(processId: number, type: string): [thread: string, times: ThreadTimes][] {
  const folder = `/proc/${processId}/task`;
  return readdirSync(folder).flatMap((id): [string, ThreadTimes][] => {
    if (/^(Dedicated|Service)Worker/.test(readFileSync(`${folder}/${id}/comm`, 'utf8'))) return [];
    const [worked, waited] = readFileSync(`${folder}/${id}/schedstat`, 'utf8').split(' ');
    const times = { worked: Number(worked) / 1e6, waited: Number(waited) / 1e6 };
    return [[type === 'renderer' && Number(id) === processId ? `script ${id}` : id, times]];
  });
}

/**
 * A frame waits for the page's scripts, then for the slowest of those who paint it side by side. What these paint while the scripts still run
 * belongs to earlier frames.
 */
function workBetween(before: Look, after: Look): number {
  const script = { worked: 0, waited: 0 };
  let painting = 0;
  for (const [thread, times] of after.threads) {
    const earlier = before.threads.get(thread) ?? { worked: 0, waited: 0 };
    const worked = times.worked - earlier.worked;
    if (!thread.startsWith('script')) painting = Math.max(painting, worked);
    else if (worked > script.worked) Object.assign(script, { worked, waited: times.waited - earlier.waited });
  }
  const idle = after.moment - before.moment - script.worked - script.waited;
  return script.worked + Math.min(painting, Math.max(0, idle));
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
