import type { AnimationProject, Layer } from '#animation/document';
import type { PathPoint } from '#basics';
import { translate } from '#platform';
import { inkOn, lineInk } from '../paths/inkOn';
import { pathLayerAround } from '../paths/pathLayerAround';
import { simplifyPolyline } from './simplifyPolyline';

/** A stroke drawn by hand on a ground as an open path of few points, or null when it is no more than a tap. */
export function strokeToPathLayer(stroke: readonly PathPoint[], view: AnimationProject, ground = ''): Layer | null {
  let tolerance = (Math.max(view.width, view.height) / 512) * 1.1;
  let points = simplifyPolyline(stroke, tolerance);
  while (points.length > mostPoints) {
    tolerance *= 1.5;
    points = simplifyPolyline(stroke, tolerance);
  }
  if (points.length < 2) return null;
  const layer = pathLayerAround(points, view, 0.01, {
    name: translate('Рисунок {v0}', { v0: view.layers.length + 1 }),
    closed: false,
    fill: 'none',
    stroke: inkOn(ground, lineInk),
    strokeWidth: 4,
  });
  return Math.hypot(layer.width, layer.height) < 0.5 * strokeScale(view) ? null : layer;
}

const mostPoints = 512;

/** How much finer strokes are in a composition of an icon's size, which fills the canvas, too. */
export function strokeScale({ width, height }: AnimationProject): number {
  return Math.min(1, Math.max(width, height) / 512);
}
