import type { BezierContour, Vector } from '#basics';
import type { LottieKey, PathItem } from '../lottie/LottieDocument';

/** What a layer's outline is from `time` on, in seconds. */
export interface PreparedFrame {
  time: number;
  contours: BezierContour[];
}

/** How many vertices each contour needs so that it has them on every frame, as players want it. */
export function mostVertices(frames: PreparedFrame[]): number[] {
  const most: number[] = [];
  for (const { contours } of frames)
    contours.forEach(({ v }, k) => {
      most[k] = Math.max(most[k] ?? 0, v.length);
    });
  return most;
}

/** One path for each contour, with a key wherever it changes. */
export function preparedShapeItems(frames: PreparedFrame[], fps: number): PathItem[] {
  return mostVertices(frames).map((count, index) => {
    const keys: LottieKey<BezierContour>[] = [];
    let lastText = '';
    for (const { time, contours } of frames) {
      const contour = padShapeVertices(contours[index] ?? nothing, count);
      const text = JSON.stringify(contour);
      if (text !== lastText) keys.push({ t: time * fps, s: [contour], h: 1 });
      lastText = text;
    }
    return { ty: 'sh', ks: keys.length === 1 ? { a: 0, k: keys[0].s[0] } : { a: 1, k: keys } };
  });
}

const nothing: BezierContour = { v: [], i: [], o: [], c: true };

/** The contour with so many vertices, those that it lacks at its end. Its last way still leaves from there in the same direction. */
function padShapeVertices(contour: BezierContour, count: number): BezierContour {
  const { v, i, o } = contour;
  const missing = count - v.length;
  if (missing <= 0) return contour;
  const none = (): Vector => [0, 0];
  const added = Array.from({ length: missing }, none);
  if (!v.length) return { v: added, i: added, o: added, c: true };
  return {
    v: [...v, ...added.map(() => v[v.length - 1])],
    i: [...i, ...added],
    o: [...o.slice(0, -1), ...added, o[o.length - 1]],
    c: contour.c,
  };
}
