import { applyBoundVariables, type DesignNode, type SceneGraph } from '#design/scene';
import { distrustDerivedLayout, fitChangedTexts, getTextMeasurer, layOutNodes } from '#design/text';
import { computeGroupFit } from '../../svg/groups/computeGroupFit';

/** Lays out the `frames` of a joined file, with all that instances among them show, and what lies around them. */
export function layOutJoined(graph: SceneGraph, names: readonly string[]): void {
  const known = new Set(names);
  const frames = [...graph.getAllNodes()].filter(({ source }) => source.id !== null && known.has(source.id));
  const groups = frames.filter(({ type }) => type === 'GROUP');
  computeGroupFit(
    graph,
    groups.map(({ id }) => id),
  );
  const instances = frames.filter(({ type }) => type === 'INSTANCE');
  const shown = () => instances.flatMap((instance) => layersWithin(graph, instance));
  fitChangedTexts(graph, () => {
    syncInOrder(graph, new Set(instances));
    applyBoundVariables(graph, { subtrees: instances.map(({ id }) => id) });
    // One device can have changed what a text says there, and another one how large its letters are. Without its font it keeps the size that it has.
    graph.withLayoutMutations(() => {
      for (const layer of [...frames, ...shown()])
        if (getTextMeasurer()?.(layer)) graph.updateNode(layer.id, { text: layer.text });
    });
  });
  const unsettled = new Set([...frames, ...shown()]);
  for (const layer of unsettled)
    graph.closest(layer.id, ({ id, layoutMode }) => {
      distrustDerivedLayout(graph, id);
      return layoutMode === 'NONE';
    });
  layOutNodes(graph, unsettled);
}

/** Brings instances what their components say by now, those first that lie in the components of others. */
function syncInOrder(graph: SceneGraph, instances: Set<DesignNode>): void {
  const sync = (instance: DesignNode) => {
    if (!instances.delete(instance)) return;
    const component = graph.getMainComponent(instance.id);
    if (component) for (const layer of layersWithin(graph, component)) sync(layer);
    graph.syncInstance(instance.id);
    // Those in it that were given another component follow that.
    for (const { id } of layersWithin(graph, instance)) graph.syncInstance(id);
  };
  for (const instance of instances) sync(instance);
}

function layersWithin(graph: SceneGraph, { id }: DesignNode): readonly DesignNode[] {
  return graph.getChildren(id).flatMap((layer) => [layer, ...layersWithin(graph, layer)]);
}
