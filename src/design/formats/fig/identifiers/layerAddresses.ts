import type { DesignNode, SceneGraph } from '#design/scene';
import { originNodeOf } from '../writing/identity/instanceAddresses';

/**
 * Finds a layer where its design was read anew, which gives all of them other ids: what the file calls it. Layers in instances have no name there.
 * Theirs begins with the instance, and goes on with what the file calls the layers that they are copies of.
 */
export type LayerAddress = readonly string[];

export function layerAddress(graph: SceneGraph, layer: DesignNode): LayerAddress {
  const origin = graph.getNode(originNodeOf(graph, layer.id) ?? '');
  const name = origin ? nameInFile(origin) : '';
  const parent = graph.parentOf(layer);
  return origin === layer || !parent ? [name] : [...layerAddress(graph, parent), name];
}

/** The layers that are still there, in a design that was just read. */
export function layersAt(graph: SceneGraph, addresses: readonly LayerAddress[]): readonly DesignNode[] {
  const wanted = new Set(addresses.map(([name]) => name));
  const named = new Map<string, DesignNode>();
  for (const layer of graph.getAllNodes())
    if (wanted.has(nameInFile(layer)) && originNodeOf(graph, layer.id) === layer.id)
      named.set(nameInFile(layer), layer);
  return addresses.flatMap(([name, ...copies]) => {
    let layer = named.get(name);
    for (const copy of copies)
      layer = layer && graph.getChildren(layer.id).find((child) => layerAddress(graph, child).at(-1) === copy);
    return layer ?? [];
  });
}

/** New layers keep their ids as names. */
function nameInFile({ id, source }: DesignNode): string {
  return source.id ?? id;
}
