/*
 * Works out what an already written path shows at a given moment. It finds the keys on either side
 * of the frame, turns their tangents into a progress and mixes the two contours point by point.
 */
import { easingProgress } from '#animation/document';
import type { BezierContour, Vector } from '#basics';
import type { PathItem } from '../LottieDocument';

/** The contour that a path item shows at `time`, in seconds. */
export function preparedPathAt({ ks }: PathItem, time: number, fps: number): BezierContour {
  if (ks.a === 0) return ks.k;
  const frame = time * fps;
  // Keys are counted in frames. The margin lets a key count as reached when `time * fps` lands a
  // hair below it.
  const next = ks.k.findIndex(({ t }) => t > frame + 1e-8);
  if (next === 0) return ks.k[0].s[0];
  const from = ks.k[next < 0 ? ks.k.length - 1 : next - 1];
  const [start] = from.s;
  // After the last key, or from a key without tangents, the contour stands still.
  if (next < 0 || !from.o || !from.i) return start;
  const to = ks.k[next];
  const progress = easingProgress((frame - from.t) / (to.t - from.t), 'linear', [
    from.o.x[0],
    from.o.y[0],
    from.i.x[0],
    from.i.y[0],
  ]);
  return blendContours(start, to.s[0], progress);
}

/**
 * Both contours need equally many points in the same order.
 */
function blendContours(from: BezierContour, to: BezierContour, progress: number): BezierContour {
  const blend = (starts: Vector[], ends: Vector[]) =>
    starts.map(([x, y], k): Vector => [x + (ends[k][0] - x) * progress, y + (ends[k][1] - y) * progress]);
  return { v: blend(from.v, to.v), i: blend(from.i, to.i), o: blend(from.o, to.o), c: from.c };
}
