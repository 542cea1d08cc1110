/*
 * Builds a complete plan for copying subtrees into another document, without touching either one.
 * The subtrees are collected first, then every id in them gets its counterpart, and only then are
 * nodes and variables copied through these maps, since a reference may lead to a node further on.
 * A missing parent, a missing node or one that comes up twice stops it with an error.
 */
import { comesWithComponent } from '../components/comesWithComponent';
import type { NodeGraph } from '../document/NodeGraph';

import type { DesignNode } from '../nodes/DesignNode';
import { remapNodeForTransfer } from './remapNodeForTransfer';
import { remapVariableResources } from './remapVariableResources';
import { mapReference, propertyTypesOf, sharedStyleId, type TransferMaps } from './TransferMaps';
import type { PlannedNode, TransferPlan } from './TransferPlan';

export interface TransferRequest {
  readonly source: NodeGraph;
  readonly target: NodeGraph;
  /** Where in the target the roots go. */
  readonly parentId: string;
  readonly rootIds: readonly string[];
  readonly dependencyPageIds: readonly string[];
}

/** Prepares copies of nodes for another document, with all variables and images of their own. Changes neither document. */
export function planTransfer({ source, target, parentId, rootIds, dependencyPageIds }: TransferRequest): TransferPlan {
  if (!target.nodes.has(parentId)) throw new Error(`Missing transfer parent ${parentId}`);
  const nodes = collectSubtrees(source, [...dependencyPageIds, ...rootIds]);
  const variables = [...source.variables.values()];
  const collections = [...source.variableCollections.values()];
  const propertyTypes = propertyTypesOf(nodes.map((props) => ({ props })));

  // One counter serves all kinds of ids, so a node and a mode of the same plan can't get the same
  // one.
  const freshId = createFreshIds(target);
  const withFreshIds = (ids: Iterable<string>) => new Map([...new Set(ids)].map((id) => [id, freshId()]));
  const maps: TransferMaps = {
    node: withFreshIds(nodes.map(({ id }) => id)),
    variable: withFreshIds(source.variables.keys()),
    collection: withFreshIds(source.variableCollections.keys()),
    mode: withFreshIds(collections.flatMap(({ modes }) => modes.map(({ modeId }) => modeId))),
    property: withFreshIds(propertyTypes.keys()),
    style: mapStyles(nodes, target, freshId),
    propertyTypes,
  };
  const newId = (id: string) => maps.node.get(id) ?? '';
  // The tops of the subtrees leave their old parents: roots go under `parentId`, dependency pages
  // under the root of the target. All other nodes follow their mapped parent.
  const parents = new Map([
    ...rootIds.map((id) => [id, parentId] as const),
    ...dependencyPageIds.map((id) => [id, target.rootId] as const),
  ]);
  return {
    nodeIds: Object.fromEntries(maps.node),
    rootIds: rootIds.map(newId),
    dependencyPageIds: dependencyPageIds.map(newId),
    nodes: nodes.map((node): PlannedNode => {
      const parent = parents.get(node.id) ?? maps.node.get(node.parentId ?? '');
      if (parent === undefined) throw new Error(`Missing transfer node mapping ${node.parentId}`);
      // Components, and the layers for which `comesWithComponent` holds, keep their override key;
      // on other copies it is cleared.
      const keepsKey = node.type === 'COMPONENT' || comesWithComponent(source, node, maps.node);
      const props = { ...remapNodeForTransfer(node, maps), ...(!keepsKey && { overrideKey: null }) };
      // `props.source` still has the id from the source document here, as remapping a node doesn't
      // touch it. A style must take the same new id as the references to it, or its users would
      // lose it.
      const styleId = maps.style.get(sharedStyleId({ props }) ?? '');
      return {
        id: newId(node.id),
        type: node.type,
        parentId: parent,
        props: styleId === undefined ? props : { ...props, source: { ...props.source, id: styleId } },
      };
    }),
    ...remapVariableResources(variables, collections, maps),
    activeModes: Object.fromEntries(
      [...source.activeMode].map(([collectionId, modeId]) => [
        mapReference(maps, 'collection', collectionId),
        mapReference(maps, 'mode', modeId),
      ]),
    ),
    images: Object.fromEntries([...source.images].map(([hash, bytes]) => [hash, new Uint8Array(bytes)])),
  };
}

/** Each node before what it holds. */
function collectSubtrees(source: NodeGraph, ids: readonly string[]): DesignNode[] {
  // A map keeps the order of insertion, so parents come before their children in the result. It
  // also finds overlaps: with ids [A, B] and B inside A, B is reached through A first and then
  // refused as repeated.
  const nodes = new Map<string, DesignNode>();
  const collect = (id: string) => {
    const node = source.nodes.get(id);
    if (!node) throw new Error(`Missing transfer source ${id}`);
    if (nodes.has(id)) throw new Error(`Repeated transfer node ${id}`);
    nodes.set(id, node);
    node.childIds.forEach(collect);
  };
  ids.forEach(collect);
  return [...nodes.values()];
}

/**
 * The counter moves on with every try, also past ids that the target has. Ids handed out earlier
 * aren't in the target yet, so it is the counter that keeps them apart: `prefix:0`, `prefix:1` and
 * so on.
 */
function createFreshIds(target: NodeGraph): () => string {
  const prefix = crypto.randomUUID();
  let count = 0;
  return () => {
    for (;;) {
      const id = `${prefix}:${count++}`;
      if (!target.isEntityIdTaken(id)) return id;
    }
  };
}

/** Shared styles keep the names by which nodes refer to them, unless the target has a style of that name. */
function mapStyles(
  nodes: readonly DesignNode[],
  target: NodeGraph,
  freshId: () => string,
): ReadonlyMap<string, string> {
  // Holds the style ids of the whole target, not just of the page where the copies go.
  const taken = new Set([...target.getAllNodes()].map((props) => sharedStyleId({ props })));
  const styleIds = nodes.map((props) => sharedStyleId({ props })).filter((id) => id !== null);
  return new Map([...new Set(styleIds)].map((id) => [id, taken.has(id) ? freshId() : id]));
}
