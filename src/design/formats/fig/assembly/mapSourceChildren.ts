import type { DesignNode } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';
import { type ComponentRegistry, componentOf, pairWithComponent } from './componentRegistry';

/** The layer of its component that each layer inside an instance follows; those in nested instances follow the nested component. */
export function mapSourceChildren(root: Occurrence, registry: ComponentRegistry): ReadonlyMap<Occurrence, DesignNode> {
  const sourceChildren = new Map<Occurrence, DesignNode>();
  const waiting = [root];
  for (let each = waiting.pop(); each; each = waiting.pop()) {
    waiting.push(...each.children);
    if (each.mainComponentId === null) continue;
    const component = componentOf(registry, each.mainComponentId);
    for (const [child, source] of pairWithComponent(each, component, isPlain)) sourceChildren.set(child, source);
  }
  return sourceChildren;
}

function isPlain({ mainComponentId }: Occurrence): boolean {
  return mainComponentId === null;
}
