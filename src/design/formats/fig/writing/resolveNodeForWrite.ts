import {
  boundNumberValues,
  boundPaintColors,
  boundScalarValues,
  boundStrokeWeights,
  boundTextRunValues,
  type DesignNode,
} from '#design/scene';
import type { FigWriteContext } from './FigWriteContext';
import { atPathBox } from './text/atPathBox';

/** The node with what its variables say in the modes that it stands in, whichever mode the editor shows. */
export function resolveNodeForWrite({ graph, remembered }: FigWriteContext, node: DesignNode): DesignNode {
  const known = remembered.resolvedNodes.get(node);
  if (known) return known;
  const numbers = boundNumberValues(graph, node, 'default');
  const weights = boundStrokeWeights(node, numbers.strokeWeight);
  const values = {
    ...numbers,
    ...weights,
    ...boundPaintColors(graph, weights.strokes ? { ...node, ...weights } : node, 'default'),
    ...boundScalarValues(graph, node, 'default'),
    ...boundTextRunValues(graph, node, 'default'),
  };
  const resolved = atPathBox(Object.keys(values).length ? { ...node, ...values } : node);
  remembered.resolvedNodes.set(node, resolved);
  return resolved;
}
