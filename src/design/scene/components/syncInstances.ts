/*
 * Walks a component and its instances side by side and writes into the instances what follows from
 * the component. The exported functions find both and hand them to `syncEach`, which makes one
 * `InstanceSync` for each instance. A run updates the instance itself, then goes down level by
 * level: children are paired with the component's by their links, each pair is updated before its
 * own children, and the level is put in order last. The object carries its records through the
 * whole walk, so a layer left over at one level can still be claimed at another. Only after the
 * walk are unclaimed layers removed.
 */
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { writable } from '../nodes/NodeRecord';
import { getSlotPropertyId, isSlotAssigned } from '../slots/slotFrames';
import { copyIntoInstance, populateInstanceChildren, scaledTo, scaleInside, typeInInstance } from './copyIntoInstance';
import { counterparts } from './counterparts';
import { editOverrides } from './editOverrides';
import { type FollowedRooms, followedRooms } from './followedRooms';
import { followMainComponent } from './followMainComponent';
import { giveOverrides } from './giveOverrides';
import { inOwnMode } from './inOwnMode';
import { keptFields } from './keptFields';
import { aroundChildrenOf, instancesAround, linkOf } from './links';
import { findMainComponent } from './mainComponent';
import { setOverrideFlag } from './overrides';
import { applyPropertyValues, propertyValuesOf } from './propertyValues';
import { removedLayersOf } from './removedLayers';
import { keepsOutline, keptBox } from './settledBoxes';
import { type SettledLayers, settledLayersOf } from './settledLayers';
import { strayInstances } from './strayInstances';
import { changesOfChild, changesOfInstance } from './syncedChanges';
import { syncedGeometry } from './syncedGeometry';

/** Brings the component's changes to its instances. What was changed in them stays. */
export function syncInstances(graph: SceneGraph, componentId: string): void {
  const component = graph.getNode(componentId);
  for (const stray of strayInstances(graph, componentId)) followMainComponent(graph, stray);
  // Read only after the strays have been dealt with, and copied, so that the loop goes over a
  // fixed list whatever the sync does to the set in the index.
  const instanceIds = [...(graph.instanceIndex.get(componentId) ?? [])];
  if (component) syncEach(graph, component, instanceIds);
}

/** One after the other; what the instances lose counts as lost at once. */
export function syncInstancesTogether(graph: SceneGraph, componentIds: Iterable<string>): void {
  removedLayersOf(graph).during(() => {
    for (const id of componentIds) syncInstances(graph, id);
  });
}

/**
 * Updates this one instance and looks for no strays. Nothing happens if the id is gone, isn't an
 * instance, or names a component that the graph doesn't have.
 */
export function syncInstance(graph: SceneGraph, instanceId: string): void {
  const instance = graph.getNode(instanceId);
  const component =
    instance?.type === 'INSTANCE' && instance.componentId ? graph.getNode(instance.componentId) : undefined;
  if (component) syncEach(graph, component, [instanceId]);
}

/** The components whose instances are being brought up to date. */
const running = new WeakMap<SceneGraph, Set<string>>();

/**
 * Updates made during a pass can lead back here. A call for a component that is already being
 * synced in this graph returns at once, so it can't start a second pass within the first; nested
 * calls for other components do run.
 */
function syncEach(graph: SceneGraph, component: DesignNode, instanceIds: readonly string[]): void {
  const componentIds = running.get(graph) ?? new Set();
  if (component.type !== 'COMPONENT' || componentIds.has(component.id)) return;
  running.set(graph, componentIds.add(component.id));
  try {
    removedLayersOf(graph).during(() => {
      for (const id of instanceIds) {
        // Looked up only when its turn comes, because the pass over an earlier instance can have
        // removed this one.
        const instance = graph.getNode(id);
        if (instance) new InstanceSync(graph, instance, component).run();
      }
    });
  } finally {
    // Released even when a pass throws. An id left in the set would make every later sync of this
    // component return without doing anything.
    componentIds.delete(component.id);
  }
}

/** One pass over an instance and all layers in it. */
class InstanceSync {
  readonly #graph: SceneGraph;
  readonly #instance: DesignNode;
  readonly #component: DesignNode;
  /**
   * Kept for the graph, not for this pass, so pairs found equal in earlier passes can be skipped.
   */
  readonly #settled: SettledLayers;
  /**
   * Layers paired so far, over all levels. They can't be claimed a second time as a copy from
   * elsewhere, and `run` doesn't remove them.
   */
  readonly #matched = new Set<DesignNode>();
  /**
   * Children that found no source at their level, with the instances around them, which are needed
   * to read their links again at the end.
   */
  readonly #leftovers: { layer: DesignNode; around: readonly DesignNode[] }[] = [];
  /** For this instance and those nested in it: their layers by their links, as they were when one was first missed there. */
  readonly #copies = new Map<DesignNode, ReadonlyMap<string, DesignNode[]>>();

  constructor(graph: SceneGraph, instance: DesignNode, component: DesignNode) {
    this.#graph = graph;
    this.#instance = instance;
    this.#component = component;
    this.#settled = settledLayersOf(graph);
  }

  run(): void {
    const [graph, instance, component] = [this.#graph, this.#instance, this.#component];
    const around = instancesAround(graph, instance);
    // Compared at the instance's scale; otherwise each scaled size would look like a change.
    const source = scaledTo(component, instance.componentScale);
    const box = keptBox(graph, { source: component, child: instance });
    const taken = changesOfInstance(source, instance, graph.parentOf(instance), keptFields(instance, around), box);
    const changes = inOwnMode(graph, instance, taken);
    if (Object.keys(changes).length) graph.updateNode(instance.id, changes);
    // Children come after the instance's own update, since their scale and places are worked out
    // from the parent and have to see its new values.
    this.#syncChildren(component, instance, [instance, ...around]);
    for (const { layer, around } of this.#leftovers) {
      const link = linkOf(layer, around);
      // A leftover without a link doesn't come from a component and stays. One matched in the
      // meantime has moved to its new place, and one that the graph no longer has went with a
      // layer removed before it.
      if (link && !this.#matched.has(layer) && graph.getNode(layer.id) === layer) {
        // Filed under the instance and the link, the same two keys by which `#complete` asks for a
        // lost layer.
        removedLayersOf(graph).remove(graph, instance.id, link, [layer], around);
      }
    }
  }

  /** `around`: the instances that hold the parent's children, this one first. */
  #syncChildren(sourceParent: DesignNode, parent: DesignNode, around: readonly DesignNode[]): void {
    const graph = this.#graph;
    // An instance inside the very layer that it follows would get a copy of itself at each level,
    // without end.
    if (graph.isDescendant(parent.id, sourceParent.id)) return;
    const sources = graph.getChildren(sourceParent.id);
    const matches = this.#match(sources, sourceParent, parent, around);
    const rooms = followedRooms(graph, sourceParent, parent);
    for (const source of sources) {
      const child = matches.get(source);
      if (child) this.#syncChild(source, child, rooms, around);
    }
    // Last, because syncing the children can move layers from this level into deeper ones.
    this.#order(sources, parent, around);
  }

  #syncChild(original: DesignNode, child: DesignNode, rooms: FollowedRooms, around: readonly DesignNode[]): void {
    const graph = this.#graph;
    const [[sourceParent], [parent]] = [rooms.sources, rooms.copies];
    const isDetached = child.type === 'INSTANCE' && typeInInstance(original.type) !== 'INSTANCE';
    // The component has a plain layer where this copy is still an instance. Its overrides go to
    // the outer instance before `changesOfChild` gives it the other type. A swapped instance keeps
    // its type, so it keeps its overrides, too.
    if (isDetached && !keptFields(child, around).names('componentId')) giveOverrides(graph, child, around[0]);
    this.#keepSlotFilled(child, original, around[0]);
    // Read only now, as the steps above can change what is overridden.
    const kept = keptFields(child, around);
    const pair = { source: original, sourceParent, child, parent };
    // What else follows from other nodes than these: own values, those of properties, and the constraints of groups.
    const followsGroup = GROUP_NODE_TYPES.has(original.type) || rooms.sources.length > 1;
    const followsPairAlone = kept.isEmpty && !original.componentPropertyReferences.length && !followsGroup;
    // A settled pair skips the comparison but not the walk below, since layers inside it can still
    // differ.
    if (!followsPairAlone || !this.#settled.has(pair)) {
      const source = scaledTo(original, scaleInside(original, sourceParent, parent));
      const values = propertyValuesOf(graph, child, original.componentPropertyReferences);
      const box = keptBox(graph, { source: original, child, rooms });
      const followed = changesOfChild({ graph, source, rooms, child, parent, kept, values, box });
      const taken = inOwnMode(graph, child, followed, values);
      // Outlines are worked out from `taken`, as they depend on the size that the child will have
      // with it.
      const changes = keepsOutline(graph, pair, taken) ? taken : { ...taken, ...syncedGeometry(source, child, taken) };
      // A pair settles only in a pass that finds nothing to change, so after an update it is
      // compared once more.
      if (Object.keys(changes).length) graph.updateNode(child.id, changes);
      else if (followsPairAlone) this.#settled.add(pair);
    }
    // The layers in a swapped instance or a filled slot don't come from `original`, so the walk
    // stops there.
    const isOwnContent = kept.names('componentId') || isSlotAssigned(graph, child);
    // Both sides have to be empty. If the child alone has layers, the walk must still go in to
    // note them as leftovers.
    if (isOwnContent || !(original.childIds.length || child.childIds.length)) return;
    this.#syncChildren(original, child, aroundChildrenOf(child, around));
  }

  /** Other variants have slots of their own in the same place. */
  #keepSlotFilled(frame: DesignNode, source: DesignNode, instance: DesignNode): void {
    const [filledId, slotId] = [frame, source].map(getSlotPropertyId);
    if (!filledId || !slotId || filledId === slotId || !isSlotAssigned(this.#graph, frame, filledId)) return;
    const { [filledId]: content, ...others } = instance.componentPropertyAssignments;
    // The content moves to the other slot's key: with `a` filled and the source now naming `b`, {
    // a: X, c: Y } becomes { c: Y, b: X }.
    this.#graph.updateNode(instance.id, { componentPropertyAssignments: { ...others, [slotId]: content } });
  }

  /** Finds the layer that follows each child of the component, or makes it. */
  #match(
    sources: readonly DesignNode[],
    sourceParent: DesignNode,
    parent: DesignNode,
    around: readonly DesignNode[],
  ): Map<DesignNode, DesignNode> {
    // Three tries, the surest first: the link, then a counterpart among the free children, then
    // `#complete`. Afterwards every source has a layer, and what no source claimed is a leftover.
    const graph = this.#graph;
    const matches = new Map<DesignNode, DesignNode>();
    const byId = new Map(sources.map((source) => [source.id, source]));
    const unclaimed = new Set(graph.getChildren(parent.id));
    const claim = (source: DesignNode, child: DesignNode) => {
      matches.set(source, child);
      this.#matched.add(child);
      unclaimed.delete(child);
    };
    for (const child of [...unclaimed]) {
      const source = byId.get(linkOf(child, around) ?? '');
      if (!source) continue;
      // If two children link to the same source, both count as matched and the later one is
      // synced.
      claim(source, child);
      this.#followAgain(child, source, around);
    }
    if (matches.size < sources.length) {
      const missing = sources.filter((source) => !matches.has(source));
      // What has moved within the component moves here, too. So does a slot that the instance has filled, with its frame.
      const isElsewhere = (child: DesignNode) => {
        const link = linkOf(child, around) ?? '';
        // The component's own layer follows the same one, as when it was cut and comes back.
        if (missing.some(({ componentId }) => componentId === link)) return false;
        const isFilled = isSlotAssigned(graph, child) && graph.getNode(link) !== undefined;
        // A link into the component means that the layer has its place under another parent there.
        // It waits for that level instead of being given to a different source here.
        return isFilled || graph.isDescendant(link, this.#component.id);
      };
      const free = new Set([...unclaimed].filter((child) => !isElsewhere(child)));
      // A source whose copy lies elsewhere in the instance needs no counterpart: `#complete` moves
      // that copy here with all that was changed in it.
      const isNew = (source: DesignNode) => !this.#copyElsewhere(source, parent, around);
      for (const [source, child] of counterparts(graph, missing.filter(isNew), free, around)) {
        this.#relink(child, source, around);
        claim(source, child);
      }
      for (const source of missing) {
        if (!matches.has(source)) claim(source, this.#complete(source, sourceParent, parent, around));
      }
    }
    for (const layer of unclaimed) this.#leftovers.push({ layer, around });
    return matches;
  }

  /** While the component was gone, the instance followed by itself what it shows. */
  #followAgain(child: DesignNode, source: DesignNode, around: readonly DesignNode[]): void {
    if (child.type !== 'INSTANCE' || child.componentId === source.id) return;
    const graph = this.#graph;
    // A nested instance names the source layer as its component, not the main component. So
    // whether it was swapped shows only when both are traced to their main components.
    const isSwapped =
      keptFields(child, around).names('componentId') ||
      findMainComponent(graph, child) !== findMainComponent(graph, source);
    if (!isSwapped) graph.updateNode(child.id, { componentId: source.id });
  }

  #relink(child: DesignNode, source: DesignNode, around: readonly DesignNode[]): void {
    const graph = this.#graph;
    // An instance can show another component than its source does, so its link is an override of
    // the holder. Other layers have the link in `componentId` itself.
    if (child.type === 'INSTANCE') {
      const shown = findMainComponent(graph, child);
      const [holder] = around;
      editOverrides(graph, holder, (overrides) => {
        setOverrideFlag(overrides, holder.id, child.id, 'sourceComponentId', source.id);
      });
      // It may show a component of its own. Else its layers follow those of the source, and so does it.
      const isSwapped = keptFields(child, around).names('componentId') || shown !== findMainComponent(graph, source);
      // A swapped instance keeps what it shows, unless that node is gone; then it falls back to
      // the source.
      if (!isSwapped || !graph.getNode(child.componentId ?? '')) graph.updateNode(child.id, { componentId: source.id });
    } else {
      // The record is written directly instead of through `updateNode`, so the graph has to hear
      // of the change beforehand.
      graph.willChangeNode(child, false, { componentId: source.id });
      writable(child).componentId = source.id;
    }
  }

  /** A layer of the component that the instance lacks here: it lies elsewhere in it, was lost before, or is new. */
  #complete(
    source: DesignNode,
    sourceParent: DesignNode,
    parent: DesignNode,
    around: readonly DesignNode[],
  ): DesignNode {
    const graph = this.#graph;
    const elsewhere = this.#copyElsewhere(source, parent, around);
    if (elsewhere) {
      // Put at the end for now; `#order` gives it its place.
      graph.insertChildAt(elsewhere.id, parent.id, parent.childIds.length);
      return elsewhere;
    }
    const [lost] = removedLayersOf(graph).restore(graph, this.#instance.id, source.id, parent) ?? [];
    if (lost) return lost;
    const copy = copyIntoInstance(graph, source, sourceParent, parent);
    // Say a layer A was wrapped in a new frame F. The instance has a copy of A but none of F, so
    // F's copy stays empty here, and the next level moves the old copy of A into it. Filling F at
    // once would make a second A, and the old one would be removed with its changes.
    const movesIn = graph.flattenTree(source.id).some(({ node }) => this.#copyElsewhere(node, copy, around));
    if (!movesIn) populateInstanceChildren(graph, copy, source);
    applyPropertyValues(graph, copy);
    return copy;
  }

  /**
   * The table is made once per instance and can be out of date, so each copy is checked again: it
   * must be unmatched, still in the graph, and not hold `parent`, as a layer can't move into
   * itself.
   */
  #copyElsewhere(source: DesignNode, parent: DesignNode, around: readonly DesignNode[]): DesignNode | undefined {
    const graph = this.#graph;
    const copies = this.#copies.get(around[0]) ?? this.#copiesByLink(around);
    this.#copies.set(around[0], copies);
    return copies
      .get(source.id)
      ?.find(
        (copy) =>
          !this.#matched.has(copy) && graph.getNode(copy.id) === copy && !graph.isDescendant(parent.id, copy.id),
      );
  }

  /** Of the first of these instances. */
  #copiesByLink(around: readonly DesignNode[]): Map<string, DesignNode[]> {
    const copies = new Map<string, DesignNode[]>();
    const visit = (node: DesignNode) => {
      for (const child of this.#graph.getChildren(node.id)) {
        const link = linkOf(child, around);
        if (link) copies.set(link, [...(copies.get(link) ?? []), child]);
        // A nested instance or filled slot is listed itself, but not what lies in it. Layers of a
        // nested instance get a table of their own when that instance comes first in `around`.
        if (child.type !== 'INSTANCE' && !isSlotAssigned(this.#graph, child)) visit(child);
      }
    };
    visit(around[0]);
    return copies;
  }

  /** The component's order; what doesn't come from it lies on top. */
  #order(sources: readonly DesignNode[], parent: DesignNode, around: readonly DesignNode[]): void {
    const ranks = new Map(sources.map(({ id }, k) => [id, k]));
    // Layers that don't come from these sources share the rank after the last one. The sort is
    // stable, so they keep their order among themselves.
    const rankOf = (child: DesignNode) => ranks.get(linkOf(child, around) ?? '') ?? sources.length;
    const children = this.#graph.getChildren(parent.id);
    const ordered = children.toSorted((a, b) => rankOf(a) - rankOf(b));
    for (const [k, { id }] of ordered.entries()) {
      // Moves only what is out of place, so a level in order causes no change. For sources A, B
      // and children X, B, A: A goes to 0, giving A, X, B; B goes to 1, giving A, B, X; X already
      // fits.
      if (parent.childIds[k] !== id) this.#graph.insertChildAt(id, parent.id, k);
    }
  }
}
