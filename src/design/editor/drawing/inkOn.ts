/*
 * Picks black or white ink by the brightness of what lies behind a new layer, and makes the
 * default stroke of pen and pencil from it.
 */
import { BLACK, boundPaintColors, type Color, type DesignNode, type Stroke, solidPaint, WHITE } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

/** Black or white, whichever stands out on what fills the container, or on the page. */
export function inkOn(
  { graph, state }: Pick<EditorContext, 'graph' | 'state'>,
  parentId: string = state.currentPageId,
): Color {
  const { pageColor } = state;
  const shownFill = (node: DesignNode) =>
    (boundPaintColors(graph, node).fills ?? node.fills).findLast(({ visible, type }) => visible && type === 'SOLID');
  // The search goes upwards to the nearest container with a visible solid fill and ends at the
  // page.
  const filled = graph.closest(parentId, (node) => node.type === 'CANVAS' || shownFill(node) !== undefined);
  const fill = filled && filled.type !== 'CANVAS' ? shownFill(filled) : undefined;
  const alpha = fill ? fill.color.a * (fill.opacity ?? 1) : 0;
  // A black fill at opacity 0.4 on a white page gives 0.6 in each channel, which is above 0.5, so
  // the ink is black.
  const over = (channel: 'r' | 'g' | 'b') => (fill?.color[channel] ?? 0) * alpha + pageColor[channel] * (1 - alpha);
  return 0.299 * over('r') + 0.587 * over('g') + 0.114 * over('b') > 0.5 ? BLACK : WHITE;
}

/** The line that pen and pencil draw there. */
export function inkStrokeOn(editor: Pick<EditorContext, 'graph' | 'state'>, parentId: string): Stroke {
  return { ...solidPaint(inkOn(editor, parentId)), weight: 2, align: 'CENTER' };
}
