import type { DesignNode } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';

/** Layers that were made from a file, by where they appear in it. */
export interface MaterializedLayers {
  readonly root: DesignNode;
  readonly nodes: ReadonlyMap<Occurrence, DesignNode>;
}

export interface MaterializedComponent extends MaterializedLayers {
  readonly occurrence: Occurrence;
}

/** The components that the design has by now, by the ids that they have in the file. */
export type ComponentRegistry = ReadonlyMap<string, MaterializedComponent>;

export function componentOf(registry: ComponentRegistry, id: string): MaterializedComponent {
  const component = registry.get(id);
  if (!component) throw new Error(`Missing component occurrence ${id}`);
  return component;
}

/** The layers in one instance, each with the one that it follows in its component. Content of slots follows none. */
export function* pairWithComponent(
  { children }: Occurrence,
  { occurrence, nodes }: MaterializedComponent,
  /** Whether what a layer holds follows the same component as the layer. */
  isEntered: (child: Occurrence, source: Occurrence) => boolean,
): Generator<readonly [child: Occurrence, source: DesignNode, model: Occurrence]> {
  const waiting: (readonly [readonly Occurrence[], readonly Occurrence[]])[] = [[children, occurrence.children]];
  for (let lists = waiting.pop(); lists; lists = waiting.pop()) {
    const sources = new Map(lists[1].map((source) => [source.sourceId, source]));
    for (const child of lists[0]) {
      const source = sources.get(child.sourceId);
      const node = source && nodes.get(source);
      if (!source || !node) continue;
      yield [child, node, source];
      if (child.slotContentId === undefined && isEntered(child, source))
        waiting.push([child.children, source.children]);
    }
  }
}
