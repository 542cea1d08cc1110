import {
  type DesignNode,
  getSnapshotChildren,
  resizeChildrenByConstraints,
  resizeSizingChange,
  type SceneGraph,
  type Size,
  scaleNodeGeometry,
  snapshotGeometry,
} from '#design/scene';
import { resizeKeepingAspect } from '#platform';
import type { LayerChanges } from './createLayerEdits';

/** What layers and all that they hold become when one of their sides gets another length. */
export function resizedLayers(graph: SceneGraph, nodes: readonly DesignNode[]) {
  const before = nodes.map((node) => ({
    node,
    old: snapshotGeometry(node),
    below: getSnapshotChildren(graph, node.id),
    sizing: {
      width: resizeSizingChange(graph, node, 'HORIZONTAL'),
      height: resizeSizingChange(graph, node, 'VERTICAL'),
    },
  }));
  return ([side, length]: readonly [keyof Size, number]): LayerChanges =>
    before.flatMap(({ node, old, below, sizing }) => {
      const { width, height } = { ...old, ...resizeKeepingAspect(old, side, length, node.targetAspectRatio !== null) };
      const geometry = scaleNodeGeometry(old, old.width, old.height, width, height);
      const inside = below && resizeChildrenByConstraints(graph, node.id, old, { width, height }, below);
      return [[node.id, { ...geometry, ...sizing[side], width, height }] as const, ...(inside ?? [])];
    });
}
