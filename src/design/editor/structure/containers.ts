import {
  boundsInNodeSpace,
  createCycleCheck,
  type DesignNode,
  type DesignNodeType,
  type SceneGraph,
  sharedConstraints,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import { writeLayer } from '../update/writeLayer';
import { sizingIn } from './givenSizing';
import { lookOutside } from './lookOutside';
import { takeOverSizing } from './takeOverSizing';

/** The one parent of all the nodes, if it takes new layers. A set holds its variants and nothing around them. */
export function commonParent(context: EditorContext, nodes: readonly DesignNode[]): DesignNode | undefined {
  const parentIds = new Set(nodes.map(({ parentId }) => parentId ?? context.state.currentPageId));
  const [parentId] = parentIds;
  if (parentIds.size !== 1 || !ensureInstancePartsEditable(context, [parentId])) return undefined;
  const parent = context.graph.getNode(parentId);
  return parent?.type === 'COMPONENT_SET' ? undefined : parent;
}

/** The nodes that lie in none of the others. */
export function outermostNodes(graph: SceneGraph, nodes: readonly DesignNode[]): DesignNode[] {
  const ids = new Set(nodes.map(({ id }) => id));
  return nodes.filter(({ id }) => !hasAncestorIn(graph, ids, id));
}

export function hasAncestorIn(graph: SceneGraph, ids: ReadonlySet<string>, id: string): boolean {
  return graph.closest(graph.getNode(id)?.parentId ?? '', (node) => ids.has(node.id)) !== undefined;
}

/** In the order in which they are drawn, whatever was selected first. */
export function fromBottomUp(graph: SceneGraph, nodes: readonly DesignNode[]): DesignNode[] {
  const placeOf = (node: DesignNode): number[] => {
    const parent = graph.parentOf(node);
    return parent ? [...placeOf(parent), parent.childIds.indexOf(node.id)] : [];
  };
  const placed = nodes.map((node) => ({ node, place: placeOf(node) }));
  const compare = (a: readonly number[], b: readonly number[]) => {
    const k = a.findIndex((index, depth) => index !== b[depth]);
    return k < 0 ? 0 : a[k] - (b[k] ?? -1);
  };
  return placed.sort((a, b) => compare(a.place, b.place)).map(({ node }) => node);
}

/** What takes the place of layers that all ignore the auto layout around them ignores it, too, and lies where they all say that they do across it. */
export function placeInLayout(
  nodes: readonly DesignNode[],
  parent: DesignNode,
): Pick<DesignNode, 'layoutPositioning' | 'layoutAlignSelf'> {
  const isFree =
    parent.layoutMode !== 'NONE' && nodes.every(({ layoutPositioning }) => layoutPositioning === 'ABSOLUTE');
  const [{ layoutAlignSelf }] = nodes;
  const isShared = layoutAlignSelf !== 'STRETCH' && nodes.every((node) => node.layoutAlignSelf === layoutAlignSelf);
  return { layoutPositioning: isFree ? 'ABSOLUTE' : 'AUTO', layoutAlignSelf: isShared ? layoutAlignSelf : 'AUTO' };
}

/** Puts nodes of one parent into a new container, which takes the place of the one in front. */
export function wrapNodes(
  graph: SceneGraph,
  type: DesignNodeType,
  nodes: readonly DesignNode[],
  parent: DesignNode,
  fields: Partial<DesignNode>,
): string {
  const ordered = fromBottomUp(graph, nodes);
  const index = parent.childIds.indexOf(ordered[ordered.length - 1].id) - (nodes.length - 1);
  const box = boundsInNodeSpace(nodes, parent.id, graph);
  const place = placeInLayout(nodes, parent);
  // Groups follow as their layers do by themselves. In a frame with all edges tied, each layer keeps its distance from its own ones.
  const holdsEdges = type === 'FRAME' || type === 'COMPONENT';
  const constraints = type === 'GROUP' ? {} : sharedConstraints(graph, nodes, holdsEdges ? 'STRETCH' : 'MIN');
  const { id } = graph.createNode(type, parent.id, { ...box, ...constraints, fills: [], ...place, ...fields });
  for (const node of ordered) {
    graph.reparentNode(node.id, id);
    if (place.layoutPositioning === 'ABSOLUTE') graph.updateNode(node.id, { layoutPositioning: 'AUTO' });
  }
  graph.insertChildAt(id, parent.id, index);
  return id;
}

/** Puts what a container holds in its place, where it looks as before. Answers with the ids. */
export function unwrapNode(graph: SceneGraph, container: DesignNode, parent: DesignNode): string[] {
  const { id } = container;
  const { layoutPositioning } = placeInLayout([container], parent);
  const index = parent.childIds.indexOf(id);
  const children = graph.getChildren(id);
  const looks = children.map((child) => lookOutside(container, child));
  const sizing = children.map((child) => sizingIn(graph, container, child));
  for (const [k, child] of children.entries()) {
    graph.reparentNode(child.id, parent.id);
    takeOverSizing(graph, child, sizing[k]);
    writeLayer(graph, child.id, looks[k]);
    // What lay freely in an auto layout that goes joins the next row that it comes to.
    if (child.layoutPositioning !== layoutPositioning) graph.updateNode(child.id, { layoutPositioning });
    graph.insertChildAt(child.id, parent.id, index + k);
  }
  graph.deleteNode(id);
  return children.map((child) => child.id);
}

/**
 * Whether the node may lie under the parent: nothing may come to hold itself, nor a component another one. Sections lie on pages and in each
 * other, only components in sets, and nothing beside the pages, where nobody would see it.
 */
export function canMoveInto(graph: SceneGraph, nodeId: string, parentId: string): boolean {
  return createPlaceCheck(graph, [nodeId])(parentId);
}

/** The same for several nodes together, and for as many parents as there are: what the nodes hold is looked through only once. */
export function createPlaceCheck(graph: SceneGraph, nodeIds: readonly string[]): (parentId: string) => boolean {
  const moved = new Set(nodeIds);
  const types = new Set(graph.getNodes(nodeIds).map(({ type }) => type));
  const hasOnlyComponents = types.size === 1 && types.has('COMPONENT');
  const createsCycle = createCycleCheck(graph, nodeIds);
  let holdsSome: boolean | undefined;
  const holdComponents = () => {
    holdsSome ??= nodeIds.some((id) => holdsComponent(graph, id));
    return holdsSome;
  };
  return (parentId) => {
    const parentType = graph.getNode(parentId)?.type;
    return (
      (!types.has('SECTION') || parentType === 'CANVAS' || parentType === 'SECTION') &&
      (hasOnlyComponents || parentType !== 'COMPONENT_SET') &&
      !types.has('CANVAS') &&
      parentId !== graph.rootId &&
      !graph.closest(parentId, ({ id }) => moved.has(id)) &&
      !createsCycle(parentId) &&
      (canHoldComponents(graph, parentId) || !holdComponents())
    );
  };
}

/** Files can't hold components within others, nor within instances. */
function canHoldComponents(graph: SceneGraph, parentId: string): boolean {
  return componentHolder(graph, parentId) === parentId;
}

/** Whether what lies under the parent can be a component that holds these layers. */
export function canMakeComponent(graph: SceneGraph, layers: readonly DesignNode[], parentId: string): boolean {
  return canHoldComponents(graph, parentId) && !layers.some(({ id }) => holdsComponent(graph, id));
}

/** The nearest place at or above the parent that takes components. */
export function componentHolder(graph: SceneGraph, parentId: string): string {
  const outer = graph.closest(parentId, ({ type }) => type === 'INSTANCE' || type === 'COMPONENT');
  return outer?.parentId ? componentHolder(graph, outer.parentId) : parentId;
}

export function holdsComponent(graph: SceneGraph, nodeId: string): boolean {
  return [graph.getNode(nodeId), ...graph.flattenTree(nodeId).map(({ node }) => node)].some(
    (node) => node?.type === 'COMPONENT' || node?.type === 'COMPONENT_SET',
  );
}
