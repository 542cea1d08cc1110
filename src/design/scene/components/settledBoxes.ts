import type { NodeGraph } from '../document/NodeGraph';
import { fieldsWith } from '../fields/nodeFields';
import { agreesOn } from '../nodes/agreesOn';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { isDrawnByOutline } from '../nodes/isDrawnByOutline';
import type { FollowedRooms } from './followedRooms';
import { instancesAround, linkOf } from './links';
import type { LayerPair } from './settledLayers';

/*
 * Design files place some layers of instances otherwise than their constraints would. So a layer keeps its box as long as all that it follows from is as
 * it was when everything had followed for the last time.
 */

interface SettledBoxes {
  /** The layers that have changed since, as they were; null for those whose box was never one for their place. */
  before: WeakMap<DesignNode, DesignNode | null>;
  /** Those that came since. */
  created: WeakSet<DesignNode>;
}

const memories = new WeakMap<NodeGraph, SettledBoxes>();

/** Says that everything has followed by now. Documents that nobody says it of have all boxes worked out. */
export function settleBoxes(graph: NodeGraph): void {
  const fresh: SettledBoxes = { before: new WeakMap(), created: new WeakSet() };
  const known = memories.get(graph);
  if (known) {
    Object.assign(known, fresh);
    return;
  }
  memories.set(graph, fresh);
  const note = (node: DesignNode) => {
    if (!fresh.before.has(node)) fresh.before.set(node, { ...node });
  };
  graph.observeNodeChanges({ before: note, created: (node) => void fresh.created.add(node) });
  graph.previewObservers.unshift(note);
}

/** For a layer that came into an instance as it is, or was, elsewhere. */
export function placeAnew(graph: NodeGraph, layer: DesignNode): void {
  memories.get(graph)?.before.set(layer, null);
}

/** For a copy of how a layer was in an earlier state of the document: the one that it follows may have changed since. */
export function placeIfOutdated(graph: NodeGraph, copy: DesignNode, earlier: NodeGraph): void {
  const around = instancesAround(graph, copy);
  const [source, old] = [graph, earlier].map((each) => each.getNode(linkOf(copy, around) ?? ''));
  const [room, oldRoom] = around.length ? [source && graph.parentOf(source), old && earlier.parentOf(old)] : [];
  const followed = around.length ? followedFields : sizeFields;
  if (!isAlike(source, old, followed) || !isAlike(room, oldRoom, roomFields)) placeAnew(graph, copy);
}

export type KeptBox = Pick<DesignNode, 'x' | 'y' | 'width' | 'height' | 'rotation' | 'flipX' | 'flipY'>;

/** The box that a layer keeps; undefined when it has to follow. An instance that lies in no other one follows its component alone. */
export function keptBox(
  graph: NodeGraph,
  { source, child, rooms }: Pick<LayerPair, 'source' | 'child'> & { readonly rooms?: FollowedRooms },
): KeptBox | undefined {
  const memory = memories.get(graph);
  if (!memory) return undefined;
  const { before, created } = memory;
  const isAsBefore = (node: DesignNode | undefined, fields: readonly NodeField[]) => {
    const old = node && before.get(node);
    return old === undefined || isAlike(node, old, fields);
  };
  // The last one is what the layer follows, and in the others it has its place.
  const areAsBefore = (nodes: readonly DesignNode[]) =>
    nodes.every((node, k) => isAsBefore(node, k < nodes.length - 1 ? [...roomFields, 'x', 'y'] : roomFields));
  // Groups follow as all layers in them do.
  const isSourceAsBefore = (node: DesignNode): boolean =>
    isAsBefore(node, rooms ? followedFields : sizeFields) &&
    (!GROUP_NODE_TYPES.has(node.type) || graph.getChildren(node.id).every(isSourceAsBefore));
  const keeps =
    (created.has(child) || !created.has(source)) &&
    isAsBefore(child, ownFields) &&
    [rooms?.sources ?? [], rooms?.copies ?? []].every(areAsBefore) &&
    isSourceAsBefore(source);
  if (!keeps) return undefined;
  const { x, y, width, height, rotation, flipX, flipY } = before.get(child) ?? child;
  return { x, y, width, height, rotation, flipX, flipY };
}

/** Whether a layer keeps its outline while it takes over `changes`. What files have worked out for it isn't just that of its source at another size. */
export function keepsOutline(
  graph: NodeGraph,
  { source, child }: Pick<LayerPair, 'source' | 'child'>,
  changes: NodeChanges,
): boolean {
  const memory = memories.get(graph);
  if (!memory || memory.created.has(source) || memory.created.has(child)) return false;
  if (!isDrawnByOutline(source) || outlineFields.some((field) => field in changes)) return false;
  return [source, child].every((node) => {
    const old = memory.before.get(node);
    return old === undefined || isAlike(node, old, outlineFields);
  });
}

function isAlike(a: DesignNode | null | undefined, b: DesignNode | null | undefined, fields: readonly NodeField[]) {
  return a && b ? agreesOn(fields, a, b) : a === b;
}

/** What of a component decides how large its instances are. */
const sizeFields = [...fieldsWith('layout', 'size', 'flow'), 'componentScale'] as const;
/** What of a layer decides where those lie that follow it. */
const followedFields = [...sizeFields, ...fieldsWith('layout', 'place'), 'textAutoResize', 'parentId'] as const;
/** And those that lie in it. */
const roomFields = ['type', 'width', 'height', 'componentScale', 'layoutMode'] as const;
const outlineFields = fieldsWith('outline', 'shape');
/** What of a layer itself decides where it lies in an instance, besides its size. */
const ownFields = ['componentId', 'parentId', 'textAutoResize', 'textAlignHorizontal', 'textAlignVertical'] as const;
