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
