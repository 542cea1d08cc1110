import { resizeKeepingAspect } from '#basics';
import {
  type DesignNode,
  getLocalMatrix,
  getLockedAspectRatio,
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
import { pulledGeometry, recomputeTextAutoSize } from '#design/text';
import type { LayerChanges } from './createLayerEdits';

/** What layers and all that they hold become when one of their sides gets another length. */
export function resizedLayers(graph: SceneGraph, nodes: readonly DesignNode[]) {
  const before = nodes.map((node) => ({
    node,
    old: snapshotGeometry(node),
    below: getSnapshotChildren(graph, node.id),
    placement: isTurned(node) && !isPlacedByComponent(graph, node) ? getLocalMatrix(node) : undefined,
    ratio: getLockedAspectRatio(node),
    given: {
      width: givenSizeChange(graph, node, 'HORIZONTAL'),
      height: givenSizeChange(graph, node, 'VERTICAL'),
    },
  }));
  return ([side, length]: readonly [keyof Size, number]): LayerChanges =>
    before.flatMap(({ node, old, below, ratio, given, placement }) => {
      if (side === 'height' && isFlatLine(node)) return [];
      const sides = resizeKeepingAspect(inRatio(old, side, ratio), side, length, ratio !== null);
      const { width, height } = { ...old, ...sides };
      const sizing = { ...('width' in sides && given.width), ...('height' in sides && given.height) };
      const { textAutoResize } = { ...node, ...sizing };
      // The height of such a text follows from its lines.
      const hugsLines = node.type === 'TEXT' && side === 'width' && textAutoResize === 'HEIGHT';
      const lines = hugsLines ? recomputeTextAutoSize(node, { ...sizing, width }) : {};
      const shown = { x: 0, y: 0, width, height: lines.height ?? height };
      const box = {
        ...sizing,
        // An instance keeps what is written here, and would no longer follow its component in the other side.
        ...sides,
        // Its first corner stays where it is seen.
        ...(placement && placeOfOwnBox(node.type, placement, shown)),
      };
      const geometry = pulledGeometry(node, old, { width, height });
      // What an instance shows follows from its size, but for the path of a text.
      if (outermostInstance(graph, node)) return [[node.id, { ...(old.textPathBox && geometry), ...box }] as const];
      const inside = below ? [...resizeChildrenByConstraints(graph, node.id, old, { width, height }, below)] : [];
      const ownChanges = inside.flatMap(([id, changes]): [string, NodeChanges][] => {
        const layer = graph.getNode(id);
        const instance = layer && outermostInstance(graph, layer);
        if (!instance) return [[id, changes]];
        return layer === instance ? [[id, onlyChangedSides(changes, [layer, below?.get(id) ?? layer])]] : [];
      });
      return [[node.id, { ...geometry, ...box }] as const, ...ownChanges];
    });
}

/** Layout may have taken a layer out of its ratio, to which it comes back, as when it is pulled. */
function inRatio({ width, height }: Size, side: keyof Size, ratio: number | null): Size {
  if (ratio === null || Math.abs(width / height / ratio - 1) < 1e-6) return { width, height };
  return side === 'width' ? { width, height: width / ratio } : { width: height * ratio, height };
}

/** `known`: the sizes that the layer had at first and that it shows now, while a hand is still on the value. */
function onlyChangedSides(changes: NodeChanges, known: readonly Size[]): NodeChanges {
  const isSame = (field: string) =>
    (field === 'width' || field === 'height') && known.every((size) => size[field] === changes[field]);
  return Object.fromEntries(Object.entries(changes).filter(([field]) => !isSame(field)));
}
