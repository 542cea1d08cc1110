/*
 * Paints each visible grid of a frame in the frame's own coordinates, as lines one unit thick or
 * as filled bands. The grids share one paint, so its colour is set anew before each is drawn.
 */
import { type DesignNode, layoutGridColumns, SELECTION_COLOR } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingColor } from '../paints/resolvePaintColor';

/** The squares, columns and rows with which people arrange what lies in a frame. */
export function drawLayoutGrids({ renderer, canvas, graph }: DrawContext, node: DesignNode): void {
  const { width, height } = node;
  const { auxFill } = renderer.paints;
  for (const grid of node.layoutGrids) {
    if (grid.visible === false) continue;
    const { r, g, b, a } = toDrawingColor(graph, grid.color ?? { ...SELECTION_COLOR, a: 0.1 });
    auxFill.setColorComponents(r, g, b, a);
    if (grid.pattern === 'GRID') {
      for (const x of lines(width, grid)) canvas.drawRect4f(x, 0, x + 1, height, auxFill);
      for (const y of lines(height, grid)) canvas.drawRect4f(0, y, width, y + 1, auxFill);
    }
    for (const { axis, start, end } of layoutGridColumns(node, grid)) {
      if (axis === 'x') canvas.drawRect4f(start, 0, end, height, auxFill);
      else canvas.drawRect4f(0, start, width, end, auxFill);
    }
  }
}

/**
 * A side of 100 with offset 10 and size 20 gives 10, 30, 50, 70 and 90. Without the first check, a
 * size of 0 would yield the full limit of lines in one place. An offset beyond the side gives
 * none.
 */
function lines(side: number, { offset = 0, sectionSize = 0 }: DesignNode['layoutGrids'][number]): number[] {
  if (!(sectionSize > 0)) return [];
  const count = Math.min(mostLines, Math.ceil((side - offset) / sectionSize));
  return Array.from({ length: Math.max(0, count) }, (_, k) => offset + k * sectionSize);
}

/** In each direction, however small the squares are. */
const mostLines = 10_000;
