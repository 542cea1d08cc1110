/*
 * Turns the layers on the pages into a list of components in which each one follows those it
 * shows. One walk goes through the layers and hands every component it meets to a depth-first
 * visit, which walks that component's own layers before it adds the component. The plan, the marks
 * and the running layer count are shared by the whole walk. A cycle, a missing parent or too many
 * layers ends it with an error.
 */
import { designLimits } from '#design/scene';
import { parentIdOf } from '../records/SourceIndex';
import type { NodeChange } from '../schema/FigRecords';
import { tooManyLayers } from './expandSource';
import type { Occurrence } from './Occurrence';

export interface ComponentPlanEntry {
  readonly sourceId: string;
  readonly parentSourceId: string;
  readonly occurrence: Occurrence;
}

/** Orders the components that pages show so that each comes after those that it uses. */
export function planComponents(
  pages: readonly Occurrence[],
  readComponent: (id: string) => Occurrence,
  sources: ReadonlyMap<string, NodeChange>,
  isDone: (componentId: string) => boolean,
): readonly ComponentPlanEntry[] {
  const plan: ComponentPlanEntry[] = [];
  const onPages = new Map(pages.flatMap(componentsOn).map((component) => [component.sourceId, component]));
  const planned = new Set<string>();
  const visiting = new Set<string>();
  let layers = 0;
  for (const page of pages) visitBelow(page);
  return plan;

  function visitBelow({ children }: Occurrence): void {
    for (const child of children) {
      if (child.mainComponentId !== null) visit(child.mainComponentId);
      else if (child.properties.type === 'SYMBOL') visit(child.sourceId);
      // Instances are walked as well, so a component that only a nested instance names is planned
      // too.
      visitBelow(child);
    }
  }

  function visit(id: string): void {
    if (planned.has(id) || isDone(id)) return;
    if (visiting.has(id)) throw new Error(`Cyclic component dependency ${id}`);
    const record = sources.get(id);
    const parentSourceId = record && parentIdOf(record);
    if (parentSourceId === undefined) throw new Error(`Missing component parent ${id}`);
    visiting.add(id);
    const occurrence = onPages.get(id) ?? readComponent(id);
    // All of them will be in the design, so their layers count together.
    layers += countLayers(occurrence);
    if (layers > designLimits.layers) throw new Error(tooManyLayers);
    visitBelow(occurrence);
    visiting.delete(id);
    planned.add(id);
    // Added only after the walk below has returned: if A shows B, B is already in the plan.
    plan.push({ sourceId: id, parentSourceId, occurrence });
  }
}

function componentsOn({ children }: Occurrence): readonly Occurrence[] {
  return children.flatMap((child) => {
    if (child.mainComponentId !== null) return [];
    const below = componentsOn(child);
    return child.properties.type === 'SYMBOL' ? [child, ...below] : below;
  });
}

function countLayers({ children }: Occurrence): number {
  // The sum starts at 1 for the layer itself, so a component with two children, one of which has a
  // child, counts 4.
  return children.reduce((count, child) => count + countLayers(child), 1);
}
