import { resizeKeepingAspect } from '#basics';
import {
  type DesignNode,
  geometryAtSize,
  getLocalMatrix,
  getSnapshotChildren,
  givenSizeChange,
  isFlatLine,
  isPlacedByComponent,
  isTurned,
  type NodeChanges,
  outermostInstance,
  placeOfOwnBox,
  resizeChildrenByConstraints,
  type SceneGraph,
  type Size,
  snapshotGeometry,
} from '#design/scene';
import { recomputeTextAutoSize } from '#design/text';
import type { LayerChanges } from './createLayerEdits';

/** What layers and all that they hold become when one of their sides gets another length. */
export function resizedLayers(graph: SceneGraph, nodes: readonly DesignNode[]) {
  const before = nodes.map((node) => ({
    node,
    old: snapshotGeometry(node),
    below: getSnapshotChildren(graph, node.id),
    placement: isTurned(node) && !isPlacedByComponent(graph, node) ? getLocalMatrix(node) : undefined,
    sizing: {
      width: givenSizeChange(graph, node, 'HORIZONTAL'),
      height: givenSizeChange(graph, node, 'VERTICAL'),
    },
  }));
  return ([side, length]: readonly [keyof Size, number]): LayerChanges =>
    before.flatMap(({ node, old, below, sizing, placement }) => {
      if (side === 'height' && isFlatLine(node)) return [];
      const { width, height } = { ...old, ...resizeKeepingAspect(old, side, length, node.targetAspectRatio !== null) };
      const { textAutoResize } = { ...node, ...sizing[side] };
      // The height of such a text follows from its lines.
      const hugsLines = node.type === 'TEXT' && side === 'width' && textAutoResize === 'HEIGHT';
      const lines = hugsLines ? recomputeTextAutoSize(node, { ...sizing[side], width }) : {};
      const shown = { x: 0, y: 0, width, height: lines.height ?? height };
      const box = {
        ...sizing[side],
        width,
        ...(!hugsLines && { height }),
        // Its first corner stays where it is seen.
        ...(placement && placeOfOwnBox(node.type, placement, shown)),
      };
      // What an instance shows follows from its size.
      if (outermostInstance(graph, node)) return [[node.id, box] as const];
      const geometry = geometryAtSize(node, old, { width, height });
      const inside = below ? [...resizeChildrenByConstraints(graph, node.id, old, { width, height }, below)] : [];
      const ownChanges = inside.flatMap(([id, changes]): [string, NodeChanges][] => {
        const layer = graph.getNode(id);
        const instance = layer && outermostInstance(graph, layer);
        if (!instance) return [[id, changes]];
        return layer === instance ? [[id, changes]] : [];
      });
      return [[node.id, { ...geometry, ...box }] as const, ...ownChanges];
    });
}
