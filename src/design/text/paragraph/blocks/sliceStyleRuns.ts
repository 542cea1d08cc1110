import type { StyleRun } from '#design/scene';

/** The styles of some characters, with the first of them as 0. */
export function sliceStyleRuns(runs: readonly StyleRun[], start: number, end: number): StyleRun[] {
  return runs.flatMap((run) => {
    const from = Math.max(run.start, start);
    const to = Math.min(run.start + run.length, end);
    return from < to ? [{ ...run, start: from - start, length: to - from }] : [];
  });
}
