import type { Vector } from '#basics';

/** A line through points as SVG path data. */
export function lineData(points: readonly Vector[], isClosed = false): string {
  return points.length ? `M${points.map(([x, y]) => `${x} ${y}`).join('L')}${isClosed ? 'Z' : ''}` : '';
}

/** Gives the paths of an overlay their data, in the order in which they stand. */
export function setPaths(group: Element, data: readonly string[]): void {
  group.querySelectorAll('path').forEach((path, k) => {
    const next = data[k] ?? '';
    if (path.getAttribute('d') !== next) path.setAttribute('d', next);
  });
}
