import {
  boundNumberValues,
  boundPaintColors,
  boundScalarValues,
  boundStrokeWeights,
  boundTextRunValues,
  type DesignNode,
  type SceneGraph,
} from '#design/scene';
import type { FigWriteContext } from './FigWriteContext';
import { atPathBox } from './text/atPathBox';

/** The node with what its variables say in the modes that it stands in, whichever mode the editor shows. */
export function resolveNodeForWrite({ graph, remembered }: FigWriteContext, node: DesignNode): DesignNode {
  const known = remembered.resolvedNodes.get(node);
  if (known) return known;
  const resolved = atPathBox(withVariableValues(graph, node));
  remembered.resolvedNodes.set(node, resolved);
  return resolved;
}

/** The same for any record of a node. */
export function withVariableValues(graph: SceneGraph, node: DesignNode): DesignNode {
  if (!Object.keys(node.boundVariables).length && !node.styleRuns.length) return node;
  const numbers = boundNumberValues(graph, node, 'default');
  const weights = boundStrokeWeights(node, numbers.strokeWeight);
  const values = {
    ...numbers,
    ...weights,
    ...boundPaintColors(graph, weights.strokes ? { ...node, ...weights } : node, 'default'),
    ...boundScalarValues(graph, node, 'default'),
    ...boundTextRunValues(graph, node, 'default'),
  };
  return Object.keys(values).length ? { ...node, ...values } : node;
}
