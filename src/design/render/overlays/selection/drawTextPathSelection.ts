/*
 * Marks a text on a path in the node's own space, layer by layer: the band behind the letters, the
 * dashed box, the path itself, a cross in the middle and a handle where the text starts.
 * Everything that can lead to false is settled before the first stroke, so a caller may then draw
 * a plain outline instead without finding half a drawing.
 */
import { clamp } from '#basics';
import { DASHED_OUTLINE_ALPHA, type DesignNode, rectCenter } from '#design/scene';
import { sampleTextPath, textPathBand } from '#design/text';
import { drawPolygon } from '../drawPolygon';
import { fillWith, inNode, type OverlayContext, outlineColors, selectionColors, strokeWith } from '../OverlayContext';
import { strokeBox, strokeLine } from '../strokeOnPixels';
import { drawHandle } from './drawHandle';
import { selectionBoxOf } from './selectionHandles';

/** A text on a path: the ribbon of its letters, the path below them, and the box that scales both. Answers false for any other node. */
export function drawTextPathSelection(context: OverlayContext, node: DesignNode): boolean {
  const { textPathData, textPathBox, derivedTextGlyphs } = node;
  if (!textPathData || !textPathBox) return false;
  const { color } = selectionColors(context);
  const { color: outline } = outlineColors(context, node);
  const box = selectionBoxOf(node);
  const path = sampleTextPath(textPathData, box);
  if (!path) return false;
  const band = textPathBand(textPathData, box, derivedTextGlyphs ?? []);
  inNode(context, node, (pixel) => {
    if (band) {
      drawPolygon(context, band, fillWith(context, color, 0.16));
      drawPolygon(context, band, strokeWith(context, color, { pixel }));
    }
    // Strokes take left, top, right and bottom, not a width and a height.
    const edges = [box.x, box.y, box.x + box.width, box.y + box.height] as const;
    strokeBox(context, edges, color, { alpha: DASHED_OUTLINE_ALPHA, dash: [4, 4], pixel });
    const points = path.points.flatMap(({ x, y }) => [x, y]);
    drawPolygon(context, points, strokeWith(context, outline, { pixel }), path.closed);
    const { x, y } = rectCenter(box);
    strokeLine(context, [x - 6 * pixel, y, x + 6 * pixel, y], outline, { pixel });
    strokeLine(context, [x, y - 6 * pixel, x, y + 6 * pixel], outline, { pixel });
    // The start is stored as a share of the path: 0.25 on a path 400 long lies 100 along it. A
    // missing share means the beginning, and one outside 0 to 1 is held at the nearer end.
    const start = path.at(clamp(textPathData.tValue ?? 0, 0, 1) * path.length);
    drawHandle(context, start.x, start.y, outline, pixel);
  });
  return true;
}
