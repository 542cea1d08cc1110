import { cloneSceneGraph } from '../document/cloneSceneGraph';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { createSourceMetadata } from '../nodes/SourceMetadata';
import { isSlotAssigned } from '../slots/slotFrames';
import { cloneInstanceOverrides, createInstanceOverrides } from './InstanceOverrides';
import { instancesAround } from './links';

/**
 * The same design with a component for each instance whose own was deleted: files and other windows have no instances of nothing. It looks like
 * the instance, lies on a hidden page and counts as deleted. The given design stays as it is, and comes back itself where nothing is missing.
 * Instances that hold nothing only get one with `alsoEmpty`: saved designs keep the link to a component that may still exist elsewhere.
 */
export function restoreLostComponents(graph: SceneGraph, { alsoEmpty = false } = {}): SceneGraph {
  const isOrphaned = ({ type, componentId, childIds }: DesignNode) =>
    type === 'INSTANCE' && !graph.getNode(componentId ?? '') && (alsoEmpty || childIds.length > 0);
  if (![...graph.getAllNodes()].some(isOrphaned)) return graph;
  const whole = cloneSceneGraph(graph);
  let count = 0;
  whole.idGenerator = () => `restored:${++count}`;
  whole.preserveSourceMetadataDuring(() => {
    const page = whole.getPages(true).find(({ internalOnly }) => internalOnly) ?? addHiddenPage(whole);
    // Those in others come first, so that the components of these have instances with a component.
    const orphans = whole.flattenTree().filter(({ node }) => isOrphaned(node));
    for (const { node } of orphans.sort((a, b) => b.depth - a.depth)) restoreComponent(whole, node, page);
  });
  return whole;
}

function addHiddenPage(graph: SceneGraph): DesignNode {
  const page = graph.addPage('Internal Only Canvas');
  graph.updateNode(page.id, { internalOnly: true });
  return page;
}

function restoreComponent(graph: SceneGraph, instance: DesignNode, page: DesignNode): void {
  const { id: _id, type: _type, parentId: _parentId, childIds: _childIds, ...fields } = instance;
  const source = createSourceMetadata();
  const component = graph.createNode('COMPONENT', page.id, {
    ...fields,
    ...{ x: 0, y: 0, rotation: 0, flipX: false, flipY: false, visible: true, componentId: null },
    ...{ componentPropertyReferences: [], componentPropertyAssignments: {} },
    instanceOverrides: createInstanceOverrides(),
    source: { ...source, fig: { ...source.fig, rawNodeFields: { isSoftDeleted: true } } },
  });
  for (const childId of instance.childIds) graph.cloneTree(childId, component.id);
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
