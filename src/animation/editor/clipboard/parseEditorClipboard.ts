/*
 * Turns clipboard text into a payload that can be pasted. The text is read as a JSON record, its
 * format and version are checked, and `kind` picks the reader. Layers go through parseProjectFile
 * directly. Keys and effects are first put into a makeshift project with one layer and then read
 * back out of it, so they meet the same checks as a saved file. Foreign text gives undefined,
 * while text in the editor's own format that can't be used throws.
 */
import {
  type AnimatableProperty,
  animatableProperties,
  createEffect,
  createLayer,
  createProject,
  EffectCatalog,
  type Layer,
  parseProjectFile,
} from '#animation/document';
import type { CopiedEffectKey, CopiedKey, KeysOfLayer } from '../AnimationEditorState';
import { clipboardFormat, type EditorClipboardPayload } from './EditorClipboardPayload';
import type { FilmPlace } from './placeInFilm';
import { readJsonRecord } from './readJsonRecord';

/**
 * Layers, keys or effects from a copied text or a saved project, with new identifiers throughout.
 * Nothing for a text of another kind; a damaged one is refused with the reason.
 */
export function parseEditorClipboard(text: string): EditorClipboardPayload | undefined {
  // Anything that isn't a JSON object leaves `data` undefined, and both checks below then end in a
  // plain return without an error.
  const data = readJsonRecord(text);
  if (data?.schemaVersion === 1) return { kind: 'layers', project: parseProjectFile(text), isWhole: true };
  if (data?.format !== clipboardFormat) return;
  if (data.version !== 1) throw new Error('Некорректные данные слоя.');
  // JSON.stringify gives no text at all for undefined, so a missing project becomes null and
  // parseProjectFile still gets a string to judge.
  const { kind, project = null, time, home, property, key, keys, ofLayers, effects } = data;
  if (kind === 'layers')
    return {
      kind,
      project: parseProjectFile(JSON.stringify(project)),
      ...(typeof time === 'number' && { time }),
      ...(isFilmPlace(home) && { home }),
    };
  if (kind === 'effectKey') return { kind, ...readEffectKey(data) };
  if (kind === 'effects') return { kind, effects: readLayer({ effects }).effects ?? [] };
  if (kind !== 'key') throw new Error(invalidKey);
  // The single key is required even when a list comes with it. `keys` and `ofLayers` are kept only
  // from two entries up, so a list of one adds nothing to the payload.
  const [copied] = readKeys([{ property, key }]);
  return {
    kind,
    ...copied,
    ...(Array.isArray(keys) && keys.length > 1 && { keys: readKeys(keys) }),
    ...(Array.isArray(ofLayers) && ofLayers.length > 1 && { ofLayers: ofLayers.map(readKeysOfLayer) }),
  };
}

/** Without one that can be read, layers lie as those of a film do. */
function isFilmPlace(value: unknown): value is FilmPlace {
  // Width, height and start are three numbers and an affine matrix has six, hence the nine below.
  // A matrix of five makes eight and is refused, and so is one that holds null.
  const { id, width, height, matrix, start = 0 } = (value ?? {}) as Partial<Record<keyof FilmPlace, unknown>>;
  const numbers = [width, height, start, ...(Array.isArray(matrix) ? matrix : [])];
  return typeof id === 'string' && numbers.length === 9 && numbers.every(Number.isFinite);
}

const invalidKey = 'Некорректный ключевой кадр.';

function readKeysOfLayer(copied: { layerId?: unknown; keys?: unknown } | null): KeysOfLayer {
  const { layerId, keys } = copied ?? {};
  if (typeof layerId !== 'string' || !Array.isArray(keys)) throw new Error(invalidKey);
  return { layerId, keys: readKeys(keys) };
}

function readEffectKey({ effect: type, effectId, parameter, key }: Record<string, unknown>): CopiedEffectKey {
  // An unknown effect has no parameters here, so `name` stays undefined and the check below throws
  // before createEffect is called with that type.
  const { parameters = [] } = EffectCatalog.find((each) => each.type === type) ?? {};
  const name = parameters.find((each) => each.kind === 'number' && each.key === parameter)?.key;
  if (typeof type !== 'string' || typeof effectId !== 'string' || !name || !key) throw new Error(invalidKey);
  const [read] = readLayer({ effects: [{ ...createEffect(type), tracks: { [name]: [key] } }] }).effects ?? [];
  return { effect: type, effectId, parameter: name, key: read.tracks[name][0] };
}

/** Keys pass when a project with them could be read. */
function readKeys(copied: readonly ({ property?: unknown; key?: unknown } | null)[]): CopiedKey[] {
  // Entries are gathered into one track for each property, because that is how a layer holds them.
  const tracks: Partial<Record<AnimatableProperty, unknown[]>> = {};
  for (const entry of copied) {
    const name = animatableProperties.find((property) => property === entry?.property);
    if (!name || !entry?.key) throw new Error(invalidKey);
    tracks[name] ??= [];
    tracks[name].push(entry.key);
  }
  const read = readLayer({ tracks });
  // The result follows the order of `animatableProperties`, not that of the copied list: keys
  // copied as B, A, B come back with both of B side by side.
  return animatableProperties.flatMap((property) => (read.tracks[property] ?? []).map((key) => ({ property, key })));
}

/** Fields of a layer pass when a project with them could be read. */
function readLayer(fields: object): Layer {
  // The given fields replace those of a fresh rectangle, so only they can make the reading fail.
  const project = { ...createProject(), duration: 60 };
  const layer = { ...createLayer('rectangle', project), ...fields };
  return parseProjectFile(JSON.stringify({ ...project, layers: [layer] })).layers[0];
}
