import { type AnimationProject, type Layer, layerContours, layerPointToParent, layerPoseAt } from '#animation/document';
import type { Vector } from '#basics';
import { isShown } from '../../layers/isShown';
import { shownBounds } from '../../layers/shownBounds';
import type { PerAxis, SnapTarget } from './SnapTarget';

/**
 * All that a dragged layer can snap to, sorted by value. With a vertex of its first contour given, only that is dragged: then all
 * other vertices are targets too.
 */
export function collectSnapTargets(
  view: AnimationProject,
  time: number,
  draggedId: string,
  vertex?: number,
): PerAxis<SnapTarget[]> {
  const targets = [new Map<number, SnapTarget>(), new Map<number, SnapTarget>()] as const;
  const add = (kind: SnapTarget['kind'], axis: 0 | 1, values: number[]) => {
    for (const value of values) {
      const place = Math.round(value * 1e7);
      if (!targets[axis].has(place)) targets[axis].set(place, { value, kind });
    }
  };
  const addEnds = (axis: 0 | 1, length: number) => {
    add('center', axis, [length / 2]);
    add('edge', axis, [0, length]);
  };
  addEnds(0, view.width);
  addEnds(1, view.height);

  let freeVertices = mostVertices;
  const isPointDrag = vertex !== undefined;
  const dragged = view.layers.filter(({ id }) => id === draggedId);
  const others = view.layers.filter(({ id }) => id !== draggedId);
  for (const layer of isPointDrag ? [...dragged, ...others] : others) {
    if (!isShown(layer, time)) continue;
    const pose = layerPoseAt(layer, time);
    const isDragged = layer.id === draggedId;
    if (!isDragged) {
      const { minX, minY, maxX, maxY } = shownBounds(layer, time, view);
      add('layer', 0, [(minX + maxX) / 2, minX, maxX]);
      add('layer', 1, [(minY + maxY) / 2, minY, maxY]);
    }
    if (!isPointDrag || pose.svg || pose.image) continue;
    const vertices = verticesOf(pose, isDragged ? vertex : -1).slice(0, freeVertices);
    freeVertices -= vertices.length;
    for (const axis of [0, 1] as const)
      add(
        'point',
        axis,
        vertices.map((point) => point[axis]),
      );
  }
  return [sorted(targets[0]), sorted(targets[1])];
}

/** More would slow the drag's start, and so many lines help nobody. */
const mostVertices = 40_000;

/** All vertices of a layer but one of its first contour, as they lie in the composition. */
function verticesOf(pose: Layer, omitted: number): Vector[] {
  return layerContours(pose).flatMap(({ v }, contour) =>
    v.filter((_, k) => contour > 0 || k !== omitted).map((point) => layerPointToParent(pose, point)),
  );
}

function sorted(targets: Map<number, SnapTarget>): SnapTarget[] {
  return [...targets.values()].sort((a, b) => a.value - b.value);
}
