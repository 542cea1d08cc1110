import type { NodeGraph } from '../document/NodeGraph';
import { cloneNodeFields } from '../nodes/cloneNodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { scaleBindingScales, scaleNodeFields } from '../resizing/scaleNodeFields';
import { createInstanceOverrides } from './InstanceOverrides';
import { placeAnew } from './settledBoxes';

export type CopyMode = Parameters<typeof cloneNodeFields>[2];

/** Fills a new instance with copies of everything below its source. Nothing happens when that would hold the instance itself. */
export function populateInstanceChildren(
  graph: NodeGraph,
  instance: DesignNode,
  source: DesignNode,
  mode?: CopyMode,
): void {
  if (graph.isDescendant(instance.id, source.id)) return;
  for (const child of graph.getChildren(source.id)) {
    const copy = copyIntoInstance(graph, child, source, instance, mode);
    populateInstanceChildren(graph, copy, child, mode);
  }
}

/** Puts a copy on top in `parent`, which follows the source's own parent. What the copy changes and chooses itself begins empty. */
export function copyIntoInstance(
  graph: NodeGraph,
  source: DesignNode,
  sourceParent: DesignNode,
  parent: DesignNode,
  mode?: CopyMode,
): DesignNode {
  const scaled = scaledTo(source, scaleInside(source, sourceParent, parent));
  const copy = graph.createNode(typeInInstance(source.type), parent.id, {
    ...cloneNodeFields(scaled, source.id, mode),
    type: typeInInstance(source.type),
    instanceOverrides: createInstanceOverrides(),
    componentPropertyAssignments: {},
    componentPropertyDefinitions: [],
  });
  placeAnew(graph, copy);
  return copy;
}

/** The scale that a copy of the source has inside `parent`. */
export function scaleInside(source: DesignNode, sourceParent: DesignNode, parent: DesignNode): number {
  return (source.componentScale * parent.componentScale) / sourceParent.componentScale;
}

/** The node as it is at another scale; the very same one when it has that already. */
export function scaledTo(node: DesignNode, componentScale: number): DesignNode {
  const factor = componentScale / node.componentScale;
  if (!(factor > 0 && Number.isFinite(factor))) throw new Error('Invalid component coordinate scale');
  if (factor === 1) return node;
  const fields = { ...scaleNodeFields(node, factor, true), ...scaleBindingScales(node, factor), componentScale };
  // The text's picture and the derived layout hold for the old size alone.
  return Object.assign({ ...node }, fields, { textPicture: null, derivedLayout: null });
}

/** A component inside another one shows in its instances as an instance, too. */
export function typeInInstance(type: DesignNodeType): DesignNodeType {
  if (type === 'COMPONENT') return 'INSTANCE';
  return type === 'COMPONENT_SET' ? 'FRAME' : type;
}
