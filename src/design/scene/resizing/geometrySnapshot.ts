import type { NodeGraph } from '../document/NodeGraph';
import { cloneVectorNetwork } from '../geometry/vectorNetworks';
import { cloneField } from '../nodes/cloneNodeFields';
import { cloneGeometry, cloneStrokes, cloneTextGlyphs } from '../nodes/cloneRecords';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';

/** What resizing rewrites of a node. Each step of a drag is worked out from how it was when the drag began. */
export type GeometrySnapshot = Pick<
  DesignNode,
  | 'x'
  | 'y'
  | 'width'
  | 'height'
  | 'vectorNetwork'
  | 'fillGeometry'
  | 'strokeGeometry'
  | 'derivedTextGlyphs'
  | 'strokes'
  | 'textPathData'
  | 'textPathBox'
>;

export function snapshotGeometry(node: GeometrySnapshot): GeometrySnapshot {
  return {
    x: node.x,
    y: node.y,
    width: node.width,
    height: node.height,
    vectorNetwork: node.vectorNetwork && cloneVectorNetwork(node.vectorNetwork),
    fillGeometry: cloneGeometry(node.fillGeometry),
    strokeGeometry: cloneGeometry(node.strokeGeometry),
    derivedTextGlyphs: cloneTextGlyphs(node.derivedTextGlyphs),
    strokes: cloneStrokes(node.strokes),
    textPathData: cloneField('textPathData', node.textPathData),
    textPathBox: node.textPathBox && { ...node.textPathBox },
  };
}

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
