import type { SceneGraph } from '#design/scene';
import { renderNodesToSVG } from '../svg/writing/renderNodesToSVG';
import { nodesToJSXCode } from './jsx/nodesToJSX';

/** The names of the layers, one a line. */
export function copySelectionAsText(graph: SceneGraph, ids: readonly string[]): string {
  return ids.map((id) => graph.getNode(id)?.name ?? id).join('\n');
}

/** The whole page when nothing is chosen; null when there is nothing to see. */
export function copySelectionAsSVG(graph: SceneGraph, pageId: string, ids: readonly string[]): string | null {
  return renderNodesToSVG(graph, ids.length ? ids : (graph.getNode(pageId)?.childIds ?? []));
}

/** null when nothing is chosen. */
export function copySelectionAsJSX(graph: SceneGraph, ids: readonly string[]): string | null {
  return ids.length ? nodesToJSXCode(ids, graph) : null;
}
