import type { AnimationProject, Layer } from '#animation/document';
import { curveAlong, type PathPoint, trembling } from '#basics';
import { translate } from '#platform';
import { pathLayerAround } from '../paths/pathLayerAround';
import { pathPoints } from '../paths/pathPoints';
import { type Brush, firstBrush } from './brushOf';

/** A stroke drawn by hand as a path of few curves, or null when it is no more than a tap. `scale` is how many pixels the hand had to a composition unit. */
export function strokeToPathLayer(
  stroke: readonly PathPoint[],
  view: AnimationProject,
  { stroke: color, strokeWidth }: Brush = firstBrush,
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
    stroke: color,
    strokeWidth,
  });
  return Math.hypot(layer.width, layer.height) * scale < 0.5 ? null : layer;
}

const mostPoints = 512;
