import { clamp } from '#basics';

/** The highlight between its two edges, in pixels inside a band of `dropHeight`. The longer it is stretched, the thinner it gets. */
export function dropShape(edge: number, otherEdge: number, widthAtRest: number) {
  const left = Math.min(edge, otherEdge);
  const width = Math.max(Math.abs(edge - otherEdge), 24);
  const height = dropHeight * clamp(1 / Math.sqrt(width / widthAtRest), 0.66, 1.1);
  return { left, width, height, top: (dropHeight - height) / 2 };
}

export const dropHeight = 56;
