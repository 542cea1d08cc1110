import {
  type AnimationProject,
  type Keyframe,
  type Layer,
  type LayerEffect,
  layerFieldsFor,
  layerWithNewIds,
  projectLimits,
  readBack,
  schemaFault,
  sortedByTime,
  storeCompositionView,
  withLayerEnd,
  withLayerFields,
  withRoom,
} from '#animation/document';
import { generateId, isRecord, sameJson } from '#basics';
import { translate } from '#platform';

/** What a plugin may change of a layer. */
export const pluginLayerFields = layerFieldsFor('plugin');

const changeableFields: ReadonlySet<string> = new Set(pluginLayerFields);

/**
 * Does what a plugin asks for, or refuses all of it: the result is a composition that the project can hold.
 * `view` is the composition in the shape of a project. With `project` its whole library counts, too.
 */
export function applyPluginChanges(
  view: AnimationProject,
  method: string,
  list: unknown,
  project?: AnimationProject,
  compositionId: string | null = null,
): AnimationProject {
  if (!Array.isArray(list) || list.length > projectLimits.layers) throw new Error('Некорректный список слоёв плагина.');
  const changed = { ...view, layers: changedLayers(view, method, list) };
  const whole = withRoom(project ? storeCompositionView(project, changed, compositionId) : changed, compositionId);
  readBack(whole);
  const fault = schemaFault(whole);
  if (fault) throw new Error(translate('Плагин делает то, чего не может быть в проекте ({fault}).', { fault }));
  return changed;
}

function changedLayers(view: AnimationProject, method: string, list: readonly unknown[]): readonly Layer[] {
  if (method === 'updateLayers') return updatedLayers(view, list);
  // The first in the list ends up highest among the new layers, and all of them below what is there.
  if (method === 'createLayers') return [...list.map((entry) => createdLayer(entry, view)).reverse(), ...view.layers];
  throw new Error('Неизвестная команда изменения документа.');
}

function updatedLayers(view: AnimationProject, list: readonly unknown[]): readonly Layer[] {
  const { layers } = view;
  const changes = new Map<string, Partial<Layer>>();
  for (const entry of list) {
    if (!isLayerUpdate(entry) || changes.has(entry.id))
      throw new Error('Плагин изменяет неизвестный параметр слоя.', { cause: foreignFields(entry) });
    if (!layers.some(({ id, locked }) => id === entry.id && !locked))
      throw new Error('Слой отсутствует или заблокирован.');
    changes.set(entry.id, entry.changes);
  }
  return layers.map((layer) => {
    const change = changes.get(layer.id);
    return change ? withFinishedKeys(withChange(layer, change, view)) : layer;
  });
}

/**
 * What is given as points may be anything; then the project's checks say so. Plugins write back what they have read: the colour that a gradient hides must
 * not take its place.
 */
function withChange(layer: Layer, written: Partial<Layer>, view: AnimationProject): Layer {
  const isNew = ([field, value]: [string, unknown]) => !sameJson(value, layer[field as keyof Layer]);
  const change: Partial<Layer> = Object.fromEntries(Object.entries(written).filter(isNew));
  const { points } = change;
  const isPoint = (point: unknown) => isRecord(point) && Number.isFinite(point.x) && Number.isFinite(point.y);
  const canBeMeasured = points === undefined || (Array.isArray(points) && points.every(isPoint));
  // A size that comes with new points holds, also when it is the one that was there.
  return { ...(canBeMeasured ? withLayerFields(layer, change, view) : layer), ...written };
}

function isLayerUpdate(entry: unknown): entry is { id: string; changes: Partial<Layer> } {
  return (
    isRecord(entry) &&
    typeof entry.id === 'string' &&
    isRecord(entry.changes) &&
    Object.keys(entry).every((field) => field === 'id' || field === 'changes') &&
    !foreignFields(entry)
  );
}

function foreignFields(entry: unknown): string {
  const changes = isRecord(entry) && isRecord(entry.changes) ? Object.keys(entry.changes) : [];
  return changes.filter((field) => !changeableFields.has(field)).join(', ');
}

function createdLayer(entry: unknown, view: AnimationProject): Layer {
  if (!isRecord(entry)) throw new Error('Некорректный новый слой.');
  const layer = { tracks: {}, ...entry, locked: false } as unknown as Layer; // the project's checks follow
  try {
    return withFinishedKeys(withLayerEnd(layerWithNewIds(layer), layer.outPoint, view));
  } catch (cause) {
    throw new Error('Некорректный новый слой.', { cause }); // its tracks or effects are none
  }
}

/** Plugins hand keys over in any order, and new ones without ids. What isn't a list of them is left to the project's checks. */
function withFinishedKeys(layer: Layer): Layer {
  const effects = Array.isArray(layer.effects) ? layer.effects.map(withFinishedTracks) : layer.effects;
  return { ...withFinishedTracks(layer), ...(effects && { effects }) };
}

function withFinishedTracks<Owner extends Pick<Layer | LayerEffect, 'tracks'>>(owner: Owner): Owner {
  if (!isRecord(owner) || !isRecord(owner.tracks)) return owner;
  const finished = Object.entries(owner.tracks).map(([name, track]) => [
    name,
    Array.isArray(track) ? sortedByTime(track.map(withId)) : track,
  ]);
  return { ...owner, tracks: Object.fromEntries(finished) };
}

function withId(key: unknown): Keyframe {
  return (isRecord(key) && key.id === undefined ? { ...key, id: generateId() } : key) as Keyframe; // the project's checks follow
}
