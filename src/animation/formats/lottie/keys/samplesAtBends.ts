export interface Sample {
  time: number;
  values: ArrayLike<number>;
}

/** The samples, sorted by time, that are needed so that straight ways between them pass all others within `tolerance`. */
export function samplesAtBends<Sampled extends Sample>(samples: readonly Sampled[], tolerance: number): Sampled[] {
  const last = samples.length - 1;
  const kept = new Set([0, last]);
  const open = [[0, last]];
  for (let way = open.pop(); way; way = open.pop()) {
    const [from, to] = way;
    const bend = farthestFromWay(samples, from, to, tolerance);
    if (bend === undefined) continue;
    kept.add(bend);
    open.push([from, bend], [bend, to]);
  }
  return samples.filter((_, index) => kept.has(index));
}

/** The sample that lies farthest from the straight way between two others, if it is farther than `tolerance`. */
function farthestFromWay(samples: readonly Sample[], from: number, to: number, tolerance: number): number | undefined {
  const [start, end] = [samples[from], samples[to]];
  let farthest: number | undefined;
  let most = tolerance;
  for (let index = from + 1; index < to; index++) {
    const { time, values } = samples[index];
    const progress = (time - start.time) / (end.time - start.time);
    const distance = distanceFromWay(start.values, end.values, values, progress);
    if (distance > most) {
      most = distance;
      farthest = index;
    }
  }
  return farthest;
}

/** The largest difference of any number; infinite when the lists have different lengths. */
export function distanceFromWay(
  start: ArrayLike<number>,
  end: ArrayLike<number>,
  values: ArrayLike<number>,
  progress: number,
): number {
  if (start.length !== values.length || end.length !== values.length) return Infinity;
  let most = 0;
  for (let k = 0; k < values.length; k++)
    most = Math.max(most, Math.abs(start[k] + (end[k] - start[k]) * progress - values[k]));
  return most;
}
