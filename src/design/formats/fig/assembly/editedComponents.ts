/*
 * Compares the layers made for each component with the graph as it is now, and returns a test for
 * occurrences that looks through everything below them. The set of edited components is fixed when
 * the test is made, so later edits need a new one.
 */
import type { SceneGraph } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';
import type { ComponentRegistry, MaterializedComponent } from './componentRegistry';

/** Tells which instances show a component that people have changed since it was read. */
export function findEditedComponents(graph: SceneGraph, registry: ComponentRegistry) {
  const edited = new Set([...registry].filter(([, component]) => isEdited(graph, component)).map(([id]) => id));
  const showsEdited = ({ mainComponentId, children }: Occurrence): boolean =>
    (mainComponentId !== null && edited.has(mainComponentId)) || children.some(showsEdited);
  return showsEdited;
}

function isEdited(graph: SceneGraph, { nodes }: MaterializedComponent): boolean {
  return [...nodes].some(([{ children }, node]) => {
    // Order counts too: children [a, b] that became [b, a] make the component edited.
    const childIds = children.map((child) => nodes.get(child)?.id);
    return (
      graph.getNode(node.id) !== node ||
      node.source.editedFields.length > 0 ||
      childIds.length !== node.childIds.length ||
      childIds.some((id, k) => id !== node.childIds[k])
    );
  });
}
