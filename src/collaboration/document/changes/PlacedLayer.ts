import type { CollaborationDocument } from '../CollaborationDocument';
import type { KeyedLayer } from '../keyed/KeyedLayer';

/** A layer with the composition that holds it. One that was moved into a group is still the same layer. */
export interface PlacedLayer {
  readonly home: string;
  readonly layer: KeyedLayer;
}

/** The layers of a document, by names that they have in all versions of it. */
export type PlacedLayers = ReadonlyMap<string, PlacedLayer>;

export function placedLayers(versions: readonly CollaborationDocument[]): PlacedLayers[] {
  const repeated = new Set(versions.flatMap(repeatedIds));
  return versions.map(({ compositions }) => {
    const placed = Object.entries(compositions).flatMap(([home, { layers }]) =>
      Object.values(layers).map((layer) => ({ home, layer })),
    );
    return new Map(
      placed.map((each) => {
        const { id } = each.layer;
        return [repeated.has(id) ? JSON.stringify([each.home, id]) : id, each];
      }),
    );
  });
}

/** Old files may have the same layer in several compositions. It is followed where it lies. */
function repeatedIds({ compositions }: CollaborationDocument): string[] {
  const known = new Set<string>();
  const ids = Object.values(compositions).flatMap(({ layerOrder }) => layerOrder);
  return ids.filter((id) => known.size === known.add(id).size);
}

/** The document with other layers in its compositions. */
export function withPlacedLayers(document: CollaborationDocument, placed: PlacedLayers): CollaborationDocument {
  const compositions = Object.entries(document.compositions).map(([id, composition]) => {
    const layers = [...placed.values()].flatMap(({ home, layer }) => (home === id ? [[layer.id, layer] as const] : []));
    return [id, { ...composition, layers: Object.fromEntries(layers) }] as const;
  });
  return { ...document, compositions: Object.fromEntries(compositions) };
}
