import {
  boundNumberValues,
  boundPaintColors,
  boundScalarValues,
  boundTextRunValues,
  type DesignNode,
} from '#design/scene';
import type { FigWriteContext } from './FigWriteContext';
import { atPathBox } from './text/atPathBox';

/** The node with what its variables say in the modes that it stands in, whichever mode the editor shows. */
export function resolveNodeForWrite({ graph, remembered }: FigWriteContext, node: DesignNode): DesignNode {
  const known = remembered.resolvedNodes.get(node);
  if (known) return known;
  const values = Object.assign(
    {},
    ...[boundNumberValues, boundPaintColors, boundScalarValues, boundTextRunValues].map((valuesOf) =>
      valuesOf(graph, node, 'default'),
    ),
  );
  const resolved = atPathBox(Object.keys(values).length ? { ...node, ...values } : node);
  remembered.resolvedNodes.set(node, resolved);
  return resolved;
}
