/*
 * Writes a transfer plan into a document in two stages. First the plan is copied and checked:
 * references must resolve inside it, ids must be new to the graph, and images must not contradict
 * those already there. Then variables, their collections and modes, images and nodes are added
 * with events held back. An error in the second stage removes what was added and is passed on to
 * the caller.
 */
import { isDeepEqual } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import { createDesignNode } from '../nodes/createDesignNode';
import { addCollection } from '../variables/collections';
import { addVariable } from '../variables/variables';
import { remapNodeForTransfer } from './remapNodeForTransfer';
import { remapVariableResources } from './remapVariableResources';
import { removeTransferred } from './revertTransfer';
import { mapsWithin } from './TransferMaps';
import type { PlannedNode, TransferPlan } from './TransferPlan';

/** Adds everything of the plan, or nothing. Other nodes hear of it once it is complete. */
export function applyTransfer(graph: NodeGraph, plan: TransferPlan): void {
  // What is added belongs to the document and changes there; the plan may be applied again.
  const copy = copyAsComplete(graph, plan);
  validateIdentities(graph, plan);
  // An image that the document already has with the same bytes is left out, so undoing a failed
  // transfer can't delete it.
  const newImages = Object.entries(plan.images).filter(([hash, bytes]) => {
    const known = graph.images.get(hash);
    if (known && !isDeepEqual(known, bytes)) throw new Error(`Transfer image collision ${hash}`);
    return !known;
  });
  const apply = () => {
    try {
      for (const collection of copy.collections) addCollection(graph, collection);
      for (const variable of copy.variables) addVariable(graph, variable);
      for (const [collectionId, modeId] of Object.entries(copy.activeModes)) graph.activeMode.set(collectionId, modeId);
      // The copied plan still shares its image bytes with the original, so the document gets its
      // own here.
      for (const [hash, bytes] of newImages) graph.images.set(hash, new Uint8Array(bytes));
      addNodes(graph, copy);
    } catch (error) {
      removeTransferred(graph, copy);
      for (const [hash] of newImages) graph.images.delete(hash);
      throw error;
    }
  };
  graph.copyDuring(() => graph.withBufferedEvents(apply));
}

/** Each node comes with its list of children, which is much faster than adding thousands to a list one by one. */
function addNodes(graph: NodeGraph, { nodes }: TransferPlan): void {
  // The lists are filled before any node is created, and children keep the order they have in the
  // plan.
  const childIds = new Map(nodes.map(({ id }): [string, string[]] => [id, []]));
  for (const { id, parentId } of nodes) childIds.get(parentId)?.push(id);
  for (const { id, type, parentId, props } of nodes) {
    const fields = { ...props, childIds: childIds.get(id) ?? [] };
    // A parent outside the plan is already in the document and doesn't know the new child yet, so
    // such a node takes the other way.
    if (childIds.has(parentId)) graph.registerNode(createDesignNode(idOf(id), type, fields), parentId);
    else graph.createNodeWithId(id, type, parentId, fields);
  }
}

/** A copy of the plan, which must lead nowhere but to itself. */
function copyAsComplete(graph: NodeGraph, plan: TransferPlan): TransferPlan {
  const { variables, collections, activeModes, rootIds, dependencyPageIds } = plan;
  const maps = mapsWithin(plan);
  // The mode must belong to this very collection; being somewhere in the plan isn't enough.
  const hasMode = (collectionId: string, modeId: string) =>
    collections.some(({ id, modes }) => id === collectionId && modes.some((mode) => mode.modeId === modeId));
  const roots = new Set([...rootIds, ...dependencyPageIds]);
  // The set drops repeats, so it is smaller when an id stands twice in one list or once in both.
  if (roots.size < rootIds.length + dependencyPageIds.length) throw new Error('Repeated transfer root');
  const nodes = plan.nodes.map((node): PlannedNode => {
    const { id, type, parentId } = node;
    const props = remapNodeForTransfer(createDesignNode(idOf(id), type, node.props), maps);
    if (!Object.entries(props.variableModes).every(([collectionId, modeId]) => hasMode(collectionId, modeId))) {
      throw new Error(`Invalid node variable mode ${id}`);
    }
    // Roots need a parent outside the plan, all others one inside. Both sides are true for a root
    // below a planned node, and both false for a stray node that isn't listed as a root; either is
    // refused.
    if (roots.has(id) === maps.node.has(parentId)) throw new Error(`Invalid transfer root topology ${id}`);
    const isHiddenPage = type === 'CANVAS' && props.internalOnly && parentId === graph.rootId;
    if (dependencyPageIds.includes(id) && !isHiddenPage) throw new Error(`Invalid transfer dependency page ${id}`);
    return { ...node, props };
  });
  // The loop above sees only planned nodes, so a listed root without a node is noticed here.
  const missingRoot = [...roots].find((id) => !maps.node.has(id));
  if (missingRoot !== undefined) throw new Error(`Missing transfer root ${missingRoot}`);
  const resources = remapVariableResources(variables, collections, maps);
  for (const [collectionId, modeId] of Object.entries(activeModes)) {
    if (!hasMode(collectionId, modeId)) throw new Error(`Invalid transferred active mode ${collectionId}:${modeId}`);
  }
  return { ...plan, nodes, ...resources };
}

/** Everything must be new to the document, and have its place there. */
function validateIdentities(graph: NodeGraph, { nodes, variables, collections }: TransferPlan): void {
  const seen = new Set<string>();
  // Collections, variables and nodes share one set, so an id can't serve two of them.
  const claim = (id: string) => {
    if (seen.has(id) || graph.isEntityIdTaken(id)) throw new Error(`Transfer identity collision ${id}`);
    seen.add(id);
  };
  for (const { id } of [...collections, ...variables]) claim(id);
  for (const { id, parentId, props } of nodes) {
    claim(id);
    if (['id', 'parentId', 'childIds'].some((field) => field in props)) {
      throw new Error('Transfer props cannot override hierarchy identity');
    }
    // Parents are claimed in list order, so one that comes after its child counts as missing.
    if (!seen.has(parentId) && !graph.nodes.has(parentId)) throw new Error(`Missing transfer parent ${parentId}`);
  }
}

/**
 * `createDesignNode` asks a function for the id; this one answers with the planned id.
 */
function idOf(id: string): () => string {
  return () => id;
}
