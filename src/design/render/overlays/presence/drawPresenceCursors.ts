/*
 * Shows where others are in a design: for each cursor the outlines of what they chose, then an
 * arrow at their place, then a plate if they have a name. Arrow and plate are laid out in screen
 * pixels from the tip, so they keep their size at any zoom. Later cursors are drawn over earlier
 * ones.
 */
import { type Point, rectToBounds } from '#design/scene';
import type { PresenceCursor } from '../../core/DrawnState';
import { boxOf, roundBox } from '../../shapes/roundedRects';
import { drawPolygon } from '../drawPolygon';
import { boundsOnScreen, fillWith, inNode, type OverlayContext, strokeWith, toScreen, WHITE } from '../OverlayContext';
import { strokeBox } from '../strokeOnPixels';

/** Where others point, with their names and what they have chosen. */
export function drawPresenceCursors(context: OverlayContext): void {
  for (const cursor of context.state.presenceCursors) {
    drawChosen(context, cursor);
    const tip = toScreen(context, cursor);
    const corners = cornersAt(tip, arrow);
    // The stroke comes first: the fill then covers its inner half and leaves a white edge 1 pixel
    // wide.
    drawPolygon(context, corners, strokeWith(context, WHITE, { width: 2 }));
    drawPolygon(context, corners, fillWith(context, cursor.color));
    if (cursor.name) drawName(context, cursor, { x: tip.x + 8, y: tip.y + 10 });
  }
}

function drawChosen(context: OverlayContext, { color, selection = [], outline = [] }: PresenceCursor): void {
  const { graph } = context;
  const look = { alpha: 0.6, width: 1.5 };
  // These rectangles are in canvas units and go straight to the screen. The nodes below are
  // outlined in their own space, so the outline of a turned node turns with it.
  for (const rect of outline) {
    strokeBox(context, boundsOnScreen(context, rectToBounds(rect)), color, look);
  }
  for (const node of graph.getNodes(selection)) {
    inNode(context, node, (pixel) => strokeBox(context, boxOf(node), color, { ...look, pixel }));
  }
}

/** People have a plate in their colour; programs have a white one with a star. */
function drawName(context: OverlayContext, { name, color, kind }: PresenceCursor, { x, y }: Point): void {
  const { canvas, texts } = context;
  const isAgent = kind === 'agent';
  const look = { color: isAgent ? color : WHITE, size: 10, maxWidth: 160 };
  const size = texts.measure(name, look);
  // An agent's text starts at 15 to clear the star, which is centred at 8 and reaches 4 to each
  // side, so ends at 12.
  const start = isAgent ? 15 : 4;
  const plate = roundBox([x, y, x + start + size.width + 4, y + 14], 4);
  canvas.drawRRect(plate, fillWith(context, isAgent ? WHITE : color));
  if (isAgent) {
    canvas.drawRRect(plate, strokeWith(context, color));
    drawPolygon(context, cornersAt({ x: x + 8, y: y + 7 }, star), fillWith(context, color));
  }
  texts.draw(canvas, name, { x: x + start, y: y + (14 - size.height) / 2 }, look);
}

function cornersAt({ x, y }: Point, corners: readonly (readonly [number, number])[]): number[] {
  return corners.flatMap(([across, down]) => [x + across, y + down]);
}

const arrow = [
  [0, 0],
  [0, 12.15],
  [3.42, 9],
  [6.48, 13.5],
  [8.28, 12.42],
  [5.22, 7.92],
  [9, 7.38],
] as const;

/** Four points, with the corners between them on the diagonals. */
const star = Array.from({ length: 8 }, (_, k): [number, number] => {
  // Even steps are the points and odd ones the corners between: step 0 gives 0, -4 at the top,
  // step 1 about 0.9, -0.9.
  const radius = k % 2 ? 1.28 : 4;
  return [radius * Math.sin((k * Math.PI) / 4), -radius * Math.cos((k * Math.PI) / 4)];
});
