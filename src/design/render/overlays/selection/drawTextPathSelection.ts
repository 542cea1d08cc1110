import { clamp } from '#basics';
import { DASHED_OUTLINE_ALPHA, type DesignNode, rectCenter } from '#design/scene';
import { sampleTextPath, textPathBand } from '#design/text';
import { drawPolygon } from '../drawPolygon';
import { fillWith, inNode, type OverlayContext, outlineColors, selectionColors, strokeWith } from '../OverlayContext';
import { drawHandle } from './drawHandle';
import { selectionBoxOf } from './selectionHandles';

/** A text on a path: the ribbon of its letters, the path below them, and the box that scales both. Answers false for any other node. */
export function drawTextPathSelection(context: OverlayContext, node: DesignNode): boolean {
  const { textPathData, textPathBox, derivedTextGlyphs } = node;
  if (!textPathData || !textPathBox) return false;
  const { canvas } = context;
  const { color } = selectionColors(context);
  const { color: outline } = outlineColors(context, node);
  const box = selectionBoxOf(node);
  const path = sampleTextPath(textPathData, box);
  if (!path) return false;
  const band = textPathBand(textPathData, box, derivedTextGlyphs ?? []);
  inNode(context, node, (pixel) => {
    const line = () => strokeWith(context, outline, { width: pixel });
    if (band) {
      drawPolygon(context, band, fillWith(context, color, 0.16));
      drawPolygon(context, band, strokeWith(context, color, { width: pixel }));
    }
    const dashes = strokeWith(context, color, {
      alpha: DASHED_OUTLINE_ALPHA,
      width: pixel,
      dash: [4 * pixel, 4 * pixel],
    });
    canvas.drawRect4f(box.x, box.y, box.x + box.width, box.y + box.height, dashes);
    const points = path.points.flatMap(({ x, y }) => [x, y]);
    drawPolygon(context, points, line(), path.closed);
    const { x, y } = rectCenter(box);
    canvas.drawLine(x - 6 * pixel, y, x + 6 * pixel, y, line());
    canvas.drawLine(x, y - 6 * pixel, x, y + 6 * pixel, line());
    const start = path.at(clamp(textPathData.tValue ?? 0, 0, 1) * path.length);
    drawHandle(context, start.x, start.y, outline, pixel);
  });
  return true;
}
