/*
 * Turns the vertex and tangent lists of a path into one subpath, pairing the three lists by index.
 * Lists of unequal length, and a path without vertices, are refused.
 */
import { isRecord, type PathPoint, type Subpath } from '#basics';
import { lottieArray, lottieNumber } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';

/** A path's vertices with their tangents. Old files say on the shape and not in its path whether it is closed. */
export function readLottieContour(scope: LottieScope, path: unknown, isShapeClosed: boolean): Subpath {
  if (!isRecord(path)) throw new Error('Некорректный контур Lottie.');
  const vertices = lottieArray(path.v, 'вершины');
  const [inTangents, outTangents] = [lottieArray(path.i, 'ручки'), lottieArray(path.o, 'ручки')];
  scope.reading.count('points', vertices.length);
  if (!vertices.length || inTangents.length !== vertices.length || outTangents.length !== vertices.length)
    throw new Error('Некорректный контур или превышен лимит 20 000 точек.');
  const points = vertices.map((vertex, k): PathPoint => {
    const [[x, y], [inX, inY], [outX, outY]] = [vertex, inTangents[k], outTangents[k]].map(readVector);
    // With played tangents the vertex is subtracted, so a vertex at 10 with a tangent at 7 gives a
    // handle of -3. Otherwise the tangents pass unchanged.
    const [left, top] = scope.hasPlayedTangents ? [x, y] : [0, 0];
    return { x, y, inX: inX - left, inY: inY - top, outX: outX - left, outY: outY - top };
  });
  // The path's own flag wins wherever it exists, and only a literal true closes it.
  return { points, closed: path.c === undefined ? isShapeClosed : path.c === true };
}

function readVector(value: unknown): [number, number] {
  const [x, y] = lottieArray(value, 'вершины');
  return [lottieNumber(x), lottieNumber(y)];
}
