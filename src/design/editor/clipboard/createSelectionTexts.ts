import { nodesToJSXCode, renderNodesToSVG } from '#design/formats';
import { editableSvgOutlines } from '#design/render';
import { withOwnIds } from '#svg';
import type { EditorContext } from '../core/EditorContext';

/** Layers as text, for other programs. */
export function createSelectionTexts(context: EditorContext) {
  return {
    /** The layers' names, one a line. */
    copySelectionAsText: (ids: readonly string[]): string =>
      ids.map((id) => context.graph.getNode(id)?.name ?? id).join('\n'),

    /** The whole page when nothing is chosen; null when there is nothing to see. */
    copySelectionAsSVG(ids: readonly string[]): string | null {
      const { graph, state, renderer } = context;
      const shown = ids.length ? ids : (graph.getNode(state.currentPageId)?.childIds ?? []);
      const svg = renderNodesToSVG(graph, shown, renderer ? { outlines: editableSvgOutlines(renderer, graph) } : {});
      return svg && withOwnIds(svg);
    },

    /** null when nothing is chosen. */
    copySelectionAsJSX: (ids: readonly string[]): string | null =>
      ids.length ? nodesToJSXCode(ids, context.graph) : null,
  };
}
