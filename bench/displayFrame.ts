import type { Comparison } from './Comparison';

/** As long as the page is busy from the beginning of a frame. */
export async function atFrame(run: () => unknown): Promise<number> {
  await new Promise(requestAnimationFrame);
  const begin = performance.now();
  await run();
  return performance.now() - begin;
}

export const displayFrame: Comparison['reference'] = {
  what: 'one frame of a 60 Hz display',
  run: () => new Promise((done) => setTimeout(done, 1000 / 60)),
};
