import type { Track } from '#animation/document';
import { clamp } from '#basics';

/** How far the target of a track's key reaches to both sides, in pixels: `most` where there is room. Neighbours share what lies between them. */
export function keyReach(
  track: Track,
  place: number,
  pixelsPerSecond: number,
  most: number,
): { before: number; after: number } {
  const reachTo = (neighbour: number) =>
    track[neighbour]
      ? clamp((Math.abs(track[neighbour].time - track[place].time) * pixelsPerSecond) / 2, 2, most)
      : most;
  return { before: reachTo(place - 1), after: reachTo(place + 1) };
}
