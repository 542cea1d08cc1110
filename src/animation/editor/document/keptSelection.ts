import { type AnimationProject, type AnyKeyRef, type Track, trackOfKey } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

type Selection = Pick<
  AnimationEditorState,
  'selectedLayerId' | 'selectedLayerIds' | 'selectedKeys' | 'selectedPointIndex'
>;

/** What is left of the selection when the edited composition has changed: an undo or another participant may have taken some of it away. */
export function keptSelection(
  { layers }: AnimationProject,
  { selectedLayerId, selectedLayerIds, selectedKeys, selectedPointIndex }: Selection,
): Selection {
  const layersById = new Map(layers.map((layer) => [layer.id, layer]));
  const ids = selectedLayerIds && keptItems(selectedLayerIds, (id) => layersById.has(id));
  // Of several, another one takes the place of the one that was chosen last.
  const selected = layersById.get(selectedLayerId ?? '') ?? layersById.get(ids?.at(-1) ?? '');
  const hasKey = (key: AnyKeyRef) => {
    const layer = layersById.get(key.layerId);
    return idsOf(layer && trackOfKey(layer, key)).has(key.id);
  };
  return {
    selectedLayerId: selected?.id ?? null,
    selectedLayerIds: ids?.length || ids === selectedLayerIds ? ids : null,
    selectedKeys: keptItems(selectedKeys, hasKey),
    selectedPointIndex: selected?.points[selectedPointIndex ?? -1] ? selectedPointIndex : null,
  };
}

/** The list itself when it stays as it is, so that nobody shows it anew. */
export function keptItems<Item>(items: readonly Item[], isThere: (item: Item) => boolean): readonly Item[] {
  return items.every(isThere) ? items : items.filter(isThere);
}

function idsOf(track: Track = []): ReadonlySet<string> {
  const ids = idsOfTracks.get(track) ?? new Set(track.map(({ id }) => id));
  idsOfTracks.set(track, ids);
  return ids;
}

const idsOfTracks = new WeakMap<Track, ReadonlySet<string>>();
