import { isDeepEqual } from '#basics';
import { cloneSceneGraph } from '../document/cloneSceneGraph';
import type { SceneGraph } from '../document/SceneGraph';
import { writeEngineMetadata } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { createSourceMetadata } from '../nodes/SourceMetadata';
import { isSlotAssigned } from '../slots/slotFrames';
import { followedRooms } from './followedRooms';
import { cloneInstanceOverrides, createInstanceOverrides } from './InstanceOverrides';
import { keptFields } from './keptFields';
import { instancesAround } from './links';
import { changesOfChild, changesOfInstance } from './syncedChanges';
import { SYNCED_CHILD_FIELDS } from './syncFields';

/**
 * The same design with a component for each instance whose own was deleted: files and other windows have no instances of nothing. It looks like
 * the instance, lies on a hidden page and counts as deleted. Instances of one component that differ only in what they keep share theirs, as one
 * property can choose it for all of them. The given design stays as it is, and comes back itself where nothing is missing.
 * Instances that hold nothing only get one within others, which would show their component's own there, or with `alsoEmpty`: saved designs keep
 * the link to a component that may still exist elsewhere.
 */
export function restoreLostComponents(graph: SceneGraph, { alsoEmpty = false } = {}): SceneGraph {
  const isOrphaned = (node: DesignNode) =>
    node.type === 'INSTANCE' &&
    !graph.getNode(node.componentId ?? '') &&
    (alsoEmpty || node.childIds.length > 0 || instancesAround(graph, node).length > 0);
  if (![...graph.getAllNodes()].some(isOrphaned)) return graph;
  const whole = cloneSceneGraph(graph);
  const lostIds = new Map<DesignNode, string | null>();
  let count = 0;
  whole.idGenerator = () => `restored:${++count}`;
  whole.preserveSourceMetadataDuring(() => {
    const page = whole.getPages(true).find(({ internalOnly }) => internalOnly) ?? addHiddenPage(whole);
    // Instances within others come first: the components that the outer ones get then hold instances that have a component.
    const orphans = whole.flattenTree().flatMap(({ node }) => {
      return isOrphaned(node) ? [{ node, level: instancesAround(whole, node).length, changes: changesIn(node) }] : [];
    });
    // Instances without changes of their own come first, because they look as the lost component did.
    const ordered = orphans.sort((a, b) => b.level - a.level || a.changes - b.changes);
    /** The last one for each that was lost. */
    const restored = new Map<string | null, RestoredComponent>();
    for (const { node } of ordered) {
      const { componentId } = node;
      lostIds.set(node, componentId);
      const last = restored.get(componentId);
      if (componentId && last && canShow(whole, node, last)) linkLayers(whole, node, last.component);
      else restored.set(componentId, restoreComponent(whole, node, page));
    }
  });
  for (const [node, lostId] of lostIds) chooseRestored(whole, node, lostId);
  return whole;
}

/** A property that had chosen the lost component for the instance chooses the restored one. */
function chooseRestored(graph: SceneGraph, instance: DesignNode, lostId: string | null): void {
  const { componentId, parentId, componentPropertyReferences } = instance;
  for (const { propertyId, field } of componentPropertyReferences) {
    if (field !== 'INSTANCE_SWAP' || !componentId) continue;
    const chooser = graph.closest(parentId ?? '', (each) => each.componentPropertyAssignments[propertyId] === lostId);
    if (!chooser) continue;
    const componentPropertyAssignments = { ...chooser.componentPropertyAssignments, [propertyId]: componentId };
    graph.updateNode(chooser.id, { componentPropertyAssignments });
  }
}

function addHiddenPage(graph: SceneGraph): DesignNode {
  const page = graph.addPage('Internal Only Canvas');
  graph.updateNode(page.id, { internalOnly: true });
  return page;
}

interface RestoredComponent {
  readonly component: DesignNode;
  /** What the layers of the instance that it was made from had followed. */
  readonly links: readonly (string | null)[];
}

function restoreComponent(graph: SceneGraph, instance: DesignNode, page: DesignNode): RestoredComponent {
  const links = linksOf(graph, instance);
  const { id: _id, type: _type, parentId: _parentId, childIds: _childIds, ...fields } = instance;
  const component = graph.createNode('COMPONENT', page.id, {
    ...fields,
    x: 0,
    y: 0,
    rotation: 0,
    flipX: false,
    flipY: false,
    visible: true,
    componentId: null,
    componentPropertyReferences: [],
    componentPropertyAssignments: {},
    instanceOverrides: createInstanceOverrides(),
    pluginData: writeEngineMetadata(instance.pluginData, NodeMetadataKeys.standIn, true),
    source: createSourceMetadata(),
  });
  for (const childId of instance.childIds) graph.cloneTree(childId, component.id);
  linkLayers(graph, instance, component);
  // Layers share the images of their shaders with those that they follow, their variables, and the key by which files know them.
  for (const { node } of graph.flattenTree(instance.id)) {
    const { componentId, fills, strokes, pluginData, overrideKey, boundVariables, variableBindingScales } = node;
    const shared = { fills, strokes, pluginData, overrideKey, boundVariables, variableBindingScales };
    if (componentId && graph.isDescendant(componentId, component.id)) graph.updateNode(componentId, shared);
  }
  return { component, links };
}

function linkLayers(graph: SceneGraph, instance: DesignNode, component: DesignNode): void {
  const layers = graph.flattenTree(instance.id);
  const twins = graph.flattenTree(component.id);
  // What the instance, or one in it, has put into a slot is its own, and stays as it is.
  for (const [k, { node }] of layers.entries())
    if (isSlotAssigned(graph, node)) for (const { id } of graph.getChildren(twins[k].node.id)) graph.deleteNode(id);
  for (const [k, { node }] of layers.entries()) {
    const twin = graph.getNode(twins[k].node.id);
    if (!twin) continue;
    forgetLinks(graph, node);
    graph.updateNode(node.id, { componentId: twin.id });
  }
  graph.updateNode(instance.id, { componentId: component.id });
}

/** Whether the instance, if it showed this component, would look as it does: there is nothing that it would take over. */
function canShow(graph: SceneGraph, instance: DesignNode, { component, links }: RestoredComponent): boolean {
  if (instance.componentScale !== component.componentScale || !isDeepEqual(linksOf(graph, instance), links))
    return false;
  const layers = graph.flattenTree(instance.id).map(({ node }) => node);
  const twins = graph.flattenTree(component.id).map(({ node }) => node);
  const kept = (node: DesignNode) => keptFields(node, instancesAround(graph, node));
  const hasOwnLook = (child: DesignNode, source: DesignNode) => {
    const [parent, sourceParent] = [graph.parentOf(child), graph.parentOf(source)];
    if (!parent || !sourceParent) return true;
    const rooms = followedRooms(graph, sourceParent, parent);
    const followed = { graph, source, rooms, child, parent, kept: kept(child), values: {} };
    return hasChanges(changesOfChild(followed));
  };
  return (
    layers.length === twins.length &&
    !layers.some((layer) => isSlotAssigned(graph, layer)) &&
    !hasChanges(changesOfInstance(component, instance, graph.parentOf(instance), kept(instance))) &&
    !layers.some((layer, k) => hasOwnLook(layer, twins[k]))
  );
}

/** Outlines follow from these. */
function hasChanges(changes: NodeChanges): boolean {
  return Object.keys(changes).some((field) => syncedFields.has(field));
}

const syncedFields: ReadonlySet<string> = new Set([...SYNCED_CHILD_FIELDS, 'componentScale']);

function linksOf(graph: SceneGraph, instance: DesignNode): readonly (string | null)[] {
  return graph.flattenTree(instance.id).map(({ node }) => node.componentId);
}

function changesIn({ instanceOverrides: { self, descendants } }: DesignNode): number {
  return self.size + descendants.size;
}

/** What was chosen in place of what is chosen in the component, too, by now. */
function forgetLinks(graph: SceneGraph, layer: DesignNode): void {
  for (const { id, instanceOverrides } of instancesAround(graph, layer)) {
    const fields = instanceOverrides.descendants.get(layer.id);
    if (!fields?.has('componentId') && !fields?.has('sourceComponentId')) continue;
    const overrides = cloneInstanceOverrides(instanceOverrides);
    for (const link of ['componentId', 'sourceComponentId']) overrides.descendants.get(layer.id)?.delete(link);
    graph.updateNode(id, { instanceOverrides: overrides });
  }
}
