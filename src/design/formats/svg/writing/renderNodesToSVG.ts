import { Matrix2D } from '#basics';
import {
  type Bounds,
  boundsOfSubtrees,
  type DesignNode,
  getWorldMatrix,
  roundTo,
  type SceneGraph,
} from '#design/scene';
import { maskedElements, nodeToSvgElement } from './nodeToSvgElement';
import { svgNodeToText } from './SvgElement';
import { createSvgExportContext, type SvgLook, type SvgOutlines } from './SvgExportContext';

export interface SvgExportOptions extends SvgLook {
  readonly xmlDeclaration?: boolean;
}

/** The box around everything that the layers draw; null when none can be seen. */
export function computeContentBounds(
  graph: SceneGraph,
  nodeIds: readonly string[],
  inkOf?: SvgOutlines['ink'],
): Bounds | null {
  const visibleIds = nodeIds.filter((id) => graph.getNode(id)?.visible);
  return boundsOfSubtrees(
    visibleIds,
    (id) => graph.getNode(id),
    (id) => graph.getAbsolutePosition(id),
    inkOf,
  );
}

/** The layers as one SVG document with all that it needs, the first at the bottom; null when there is nothing to see. */
export function renderNodesToSVG(
  graph: SceneGraph,
  nodeIds: readonly string[],
  { xmlDeclaration = true, ...look }: SvgExportOptions = {},
): string | null {
  const bounds = computeContentBounds(graph, nodeIds, look.outlines?.ink);
  if (!bounds) return null;
  const width = roundTo(bounds.maxX - bounds.minX, 2);
  const height = roundTo(bounds.maxY - bounds.minY, 2);
  const context = createSvgExportContext(graph, look);
  const toDocument = Matrix2D.translated(-bounds.minX, -bounds.minY);
  const place = (node: DesignNode) => Matrix2D.multiply(toDocument, getWorldMatrix(node, graph));
  const nodes = nodeIds.flatMap((id) => graph.getNode(id) ?? []);
  // Masks that were chosen alone are shapes like any other.
  const elements = nodes.every(({ isMask }) => isMask)
    ? nodes.flatMap((node) => nodeToSvgElement(context, node, place(node)) ?? [])
    : maskedElements(context, nodes, place);
  if (!elements.length) return null;
  const root = {
    tag: 'svg',
    attrs: {
      xmlns: 'http://www.w3.org/2000/svg',
      'xmlns:xlink': 'http://www.w3.org/1999/xlink',
      width,
      height,
      viewBox: `0 0 ${width} ${height}`,
    },
    children: context.defs.length ? [{ tag: 'defs', attrs: {}, children: context.defs }, ...elements] : elements,
  };
  return (xmlDeclaration ? '<?xml version="1.0" encoding="UTF-8"?>\n' : '') + svgNodeToText(root);
}
