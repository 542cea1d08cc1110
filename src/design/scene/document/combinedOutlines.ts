import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { NodeGraph } from './NodeGraph';
import { reshapesCombined } from './outlinesAfter';

/** The boolean shapes around a layer that show the outline from their file, and no longer can once the changes are there. */
export function shapesAfter(graph: NodeGraph, node: DesignNode, changes: NodeChanges): readonly DesignNode[] {
  const shapes = shapesFromFile(graph, graph.parentOf(node));
  return shapes.length && reshapesCombined(node, changes) ? shapes : [];
}

/** For a layer that left the parent, or came into it, or got another place in its order. */
export function forgetCombinedOutlines(graph: NodeGraph, parent: DesignNode | undefined): void {
  for (const { id } of shapesFromFile(graph, parent)) graph.updateNode(id, withoutOutlines);
}

/** For a new layer. One that is read or copied together with the shape is in its outline already. */
export function joinCombinedOutlines(graph: NodeGraph, { source, parentId }: DesignNode): void {
  const parent = graph.getNode(parentId ?? '');
  for (const shape of shapesFromFile(graph, parent)) {
    const comesAlong = source.format === 'fig' && (source.id === null) === (shape.source.id === null);
    if (!comesAlong) graph.updateNode(shape.id, withoutOutlines);
  }
}

export const withoutOutlines: NodeChanges = { fillGeometry: [], strokeGeometry: [] };

function shapesFromFile(graph: NodeGraph, parent: DesignNode | undefined): readonly DesignNode[] {
  const shapes: DesignNode[] = [];
  if (graph.isPreservingSourceMetadata) return shapes;
  for (let node = parent; node; node = graph.parentOf(node)) if (hasOutlineOfFile(node)) shapes.push(node);
  return shapes;
}

/** Whether a boolean shape shows what its file had worked out. Those in instances never do: what these change is nowhere in it. */
export function hasOutlineOfFile({ type, source, fillGeometry, strokeGeometry }: DesignNode): boolean {
  return (
    type === 'BOOLEAN_OPERATION' && source.format === 'fig' && (fillGeometry.length > 0 || strokeGeometry.length > 0)
  );
}
