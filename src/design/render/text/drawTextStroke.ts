import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { getStrokeGeometry } from '../shapes/geometryPaths';

/** Along the letters. */
export function drawTextStroke({ renderer, canvas }: DrawContext, node: DesignNode, _stroke: Stroke): void {
  for (const path of getStrokeGeometry(renderer, node)) canvas.drawPath(path, renderer.paints.fillPaint);
}
