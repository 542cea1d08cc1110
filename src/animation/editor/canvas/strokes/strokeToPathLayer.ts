import type { AnimationProject, Layer } from '#animation/document';
import { curveAlong, type PathPoint, trembling } from '#basics';
import { translate } from '#platform';
import { inkOn, lineInk } from '../paths/inkOn';
import { pathLayerAround } from '../paths/pathLayerAround';
import { pathPoints } from '../paths/pathPoints';

/** A stroke drawn by hand on a ground as a path of few curves, or null when it is no more than a tap. `scale` is how many pixels the hand had to a composition unit. */
export function strokeToPathLayer(
  stroke: readonly PathPoint[],
  view: AnimationProject,
  ground = '',
  scale = 1,
): Layer | null {
  const places = stroke.flatMap(({ x, y }) => (Number.isFinite(x + y) ? [[x, y] as [number, number]] : []));
  let tolerance = trembling / scale;
  let curve = curveAlong(places, tolerance);
  while (curve.v.length > mostPoints) {
    tolerance *= 1.5;
    curve = curveAlong(places, tolerance);
  }
  if (curve.v.length < 2) return null;
  const layer = pathLayerAround(pathPoints(curve), view, 0.01, {
    name: translate('Рисунок {v0}', { v0: view.layers.length + 1 }),
    closed: curve.c,
    fill: 'none',
    stroke: inkOn(ground, lineInk),
    strokeWidth: 4,
  });
  return Math.hypot(layer.width, layer.height) * scale < 0.5 ? null : layer;
}

const mostPoints = 512;
