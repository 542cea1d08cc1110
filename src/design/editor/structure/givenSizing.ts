import {
  type DesignNode,
  type LayoutAxis,
  markInstanceOverrides,
  type NodeChanges,
  type SceneGraph,
  type SizingMode,
  sizingModeChange,
  sizingModeWithParent,
} from '#design/scene';
import { hugsMainSide } from '#design/text';

/** How a layer in an auto layout gets its width and height. */
export interface GivenSizing {
  readonly parentId: string;
  readonly layoutMode: DesignNode['layoutMode'];
  readonly modes: readonly (readonly [LayoutAxis, SizingMode])[];
}

/** undefined where no auto layout has a say. */
export function sizingIn(graph: SceneGraph, parent: DesignNode | undefined, node: DesignNode): GivenSizing | undefined {
  if (!parent || parent.layoutMode === 'NONE' || node.layoutPositioning === 'ABSOLUTE') return;
  // Nothing fills a row that is as long as what it holds.
  const sized = node.layoutGrow > 0 && hugsMainSide(graph, parent) ? { ...node, layoutGrow: 0 } : node;
  const modes = (['HORIZONTAL', 'VERTICAL'] as const).map(
    (axis) => [axis, sizingModeWithParent(parent, sized, axis)] as const,
  );
  return { parentId: parent.id, layoutMode: parent.layoutMode, modes };
}

export function giveSizingMode(graph: SceneGraph, node: DesignNode, axis: LayoutAxis, mode: SizingMode): void {
  writeSizing(graph, node, sizingModeChange(graph, node, axis, mode));
}

/** What follows from how a layer lies. An instance keeps it when its component changes, and layers of a library take it, too. */
export function writeSizing(graph: SceneGraph, { id }: DesignNode, changes: NodeChanges): void {
  const fields = Object.keys(changes);
  if (!fields.length) return;
  graph.updateNode(id, changes);
  markInstanceOverrides(graph, id, fields);
}
