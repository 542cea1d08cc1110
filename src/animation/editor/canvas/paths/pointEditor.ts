import { layerOutline, layerPointToParent, layerPoseAt } from '#animation/document';
import type { BezierContour, Vector } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { isShown } from '../../layers/isShown';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { onceForState } from '../../onceForState';
import { toScreen } from '../view/toScreen';

/** The selected path's first contour as its points can be edited, in pixels of the canvas area; null when there is none. */
export const editedContourOf = onceForState<BezierContour>((state) => {
  const { time, playing } = state;
  const layer = selectedLayerOf(state);
  if (playing || layer?.kind !== 'path' || !isShown(layer, time)) return null;
  if (layer.svg || layer.image || layer.compositionId) return null;
  const pose = layerPoseAt(layer, time);
  const place = toScreen(state);
  const shown = (point: Vector) => place(layerPointToParent(pose, point));
  const { v, i, o, c } = layerOutline(pose);
  const vertices = v.map(shown);
  const shownTangents = (tangents: Vector[]) =>
    tangents.map(([dx, dy], k): Vector => {
      const [x, y] = shown([v[k][0] + dx, v[k][1] + dy]);
      return [x - vertices[k][0], y - vertices[k][1]];
    });
  return { v: vertices, i: shownTangents(i), o: shownTangents(o), c };
});

export interface PointHandle {
  mode: 'node' | 'in' | 'out';
  /** Which vertex it is. */
  index: number;
}

/** The vertex nearest to a pointer, or before it a tangent of the selected one, at most `reach` pixels away. */
export function pointHandleAt(state: AnimationEditorState, pointer: Vector, reach: number): PointHandle | null {
  const contour = editedContourOf(state);
  if (!contour) return null;
  const { v, i, o } = contour;
  const distanceTo = ([x, y]: Vector, [dx, dy]: Vector = [0, 0]) =>
    Math.hypot(x + dx - pointer[0], y + dy - pointer[1]);
  const index = state.selectedPointIndex;
  if (index !== null && v[index])
    for (const [mode, [dx, dy]] of [
      ['in', i[index]],
      ['out', o[index]],
    ] as const)
      if ((dx || dy) && distanceTo(v[index], [dx, dy]) <= reach) return { mode, index };
  const distances = v.map((vertex) => distanceTo(vertex));
  const nearest = distances.reduce((best, distance, k) => (distance < distances[best] ? k : best), 0);
  return distances[nearest] <= reach ? { mode: 'node', index: nearest } : null;
}
