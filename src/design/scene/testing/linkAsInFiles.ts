import { editOverrides } from '../components/editOverrides';
import { instancesAround } from '../components/links';
import { findMainComponent } from '../components/mainComponent';
import { setOverrideFlag } from '../components/overrides';
import type { SceneGraph } from '../document/SceneGraph';

/**
 * Links the layers of an instance as they come from design files: instances nested in it follow their components directly, and each
 * instance around a layer names the layer of its own component that this one follows.
 */
export function linkAsInFiles(graph: SceneGraph, instanceId: string): void {
  for (const { node } of graph.flattenTree(instanceId)) {
    let followed = node;
    for (const holder of instancesAround(graph, node).reverse()) {
      followed = graph.getNode(followed.componentId ?? '') ?? followed;
      const link = followed.id;
      editOverrides(graph, holder, (overrides) =>
        setOverrideFlag(overrides, holder.id, node.id, 'sourceComponentId', link),
      );
    }
    const componentId = node.type === 'INSTANCE' ? findMainComponent(graph, node)?.id : followed.id;
    graph.updateNode(node.id, { componentId });
  }
}
