import type { DesignNode } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';
import { type ComponentRegistry, componentOf, type MaterializedComponent } from './componentRegistry';

/** The layer that a layer inside an instance follows. */
export interface Model {
  readonly node: DesignNode;
  /** Whether an instance around it has chosen another component than the model shows, or the same one anew. */
  readonly isSwapped: boolean;
}

/**
 * For each layer inside an instance the one in its place in the component, which can itself lie in an instance there. Content of slots follows
 * none, unless the component has put it there.
 */
export function findModels(root: Occurrence, registry: ComponentRegistry): ReadonlyMap<Occurrence, Model> {
  const models = new Map<Occurrence, Model>();
  visit(root);
  return models;

  function visit(occurrence: Occurrence): void {
    if (occurrence.mainComponentId === null) for (const child of occurrence.children) visit(child);
    else follow(occurrence, componentOf(registry, occurrence.mainComponentId));
  }

  function follow(parent: Occurrence, component: MaterializedComponent, model = component.occurrence): void {
    const places = new Map(model.children.map((each) => [each.sourceId, each]));
    for (const child of parent.children) {
      const place = places.get(child.sourceId);
      const node = place && component.nodes.get(place);
      const isSwapped = place !== undefined && showsOther(child, place);
      if (node) models.set(child, { node, isSwapped });
      if (child.slotContentId !== undefined && child.slotContentId !== place?.slotContentId)
        for (const content of child.children) visit(content);
      else if (place && !isSwapped) follow(child, component, place);
      else visit(child);
    }
  }
}

function showsOther({ choices, mainComponentId }: Occurrence, model: Occurrence): boolean {
  return choices.includes('symbolData') || mainComponentId !== model.mainComponentId;
}
