import type { Vector } from '#basics';

/** Pixels. Between corners that are nearer to each other, handles would hide what they belong to. */
export const shortestSide = 48;

export function isShort([x, y]: Vector, [toX, toY]: Vector): boolean {
  return Math.hypot(toX - x, toY - y) < shortestSide;
}

export function middleOf([x, y]: Vector, [toX, toY]: Vector): Vector {
  return [(x + toX) / 2, (y + toY) / 2];
}

/** The corners of a frame, moved outwards as far as they are too near to each other. */
export function spreadCorners([start, right, below, end]: readonly Vector[]): Vector[] {
  const [x, y] = middleOf(start, end);
  const [across, down] = [right, below].map((corner) => halfSide(start, corner));
  return [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ].map(([a, b]) => [x + a * across[0] + b * down[0], y + a * across[1] + b * down[1]]);
}

/** Half the way from one corner to the next, made long enough. */
function halfSide([x, y]: Vector, [toX, toY]: Vector): Vector {
  const [dx, dy] = [(toX - x) / 2, (toY - y) / 2];
  const growth = Math.max(1, shortestSide / 2 / Math.max(0.01, Math.hypot(dx, dy)));
  return [dx * growth, dy * growth];
}
