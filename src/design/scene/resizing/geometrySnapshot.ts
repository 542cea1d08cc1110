import type { NodeGraph } from '../document/NodeGraph';
import { type FieldWith, fieldsWith } from '../fields/nodeFields';
import { cloneField } from '../nodes/cloneNodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';

/** What resizing rewrites of a node. Each step of a drag is worked out from how it was when the drag began. */
export type GeometrySnapshot = Pick<DesignNode, FieldWith<'stretches', true>>;

export function snapshotGeometry(node: GeometrySnapshot): GeometrySnapshot {
  return Object.fromEntries(stretched.map((field) => [field, cloneField(field, node[field])])) as GeometrySnapshot;
}

const stretched = fieldsWith('stretches', true);

/** Everything below a container, parents first; null where resizing reaches nothing. */
export function getSnapshotChildren(graph: NodeGraph, nodeId: string): Map<string, GeometrySnapshot> | null {
  const node = graph.getNode(nodeId);
  if (!node || !resizedContainers.has(node.type)) return null;
  const snapshots = new Map(graph.flattenTree(nodeId).map(({ node }) => [node.id, snapshotGeometry(node)]));
  return snapshots.size ? snapshots : null;
}

const resizedContainers: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
  'GROUP',
  'BOOLEAN_OPERATION',
]);
