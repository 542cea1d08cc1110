import { isRecord } from '#animation/document';
import { withMark } from '#extensions/plugins';
import { fire } from '#platform';
import { type AddonPack, parseAddonPack } from './AddonPack';
import { builtInAddonPacks } from './builtInAddonPacks';

/** The packs of this device. */
export interface AddonLibrary {
  readonly schemaVersion: 1;
  readonly imported: readonly AddonPack[];
  /** Ids of packs whose items are in the editor; as `saved` also of built-in ones. */
  readonly installed: readonly string[];
  readonly saved: readonly string[];
}

const storageKey = 'brindlarc-plugins:device:v1';
const mostImported = 24;
const longestText = 3_000_000;
const emptyLibrary: AddonLibrary = { schemaVersion: 1, imported: [], installed: [], saved: [] };

const builtInPack = (id: string) => builtInAddonPacks.find(({ metadata }) => metadata.id === id);

/** What can't be read counts as nothing, and is replaced at the next change. */
export function readAddonLibrary(): AddonLibrary {
  try {
    return normalised(JSON.parse(localStorage.getItem(storageKey) ?? 'null'));
  } catch {
    return emptyLibrary;
  }
}

function normalised(stored: unknown): AddonLibrary {
  if (!isRecord(stored) || stored.schemaVersion !== 1) return emptyLibrary;
  const { imported, installed, saved } = stored;
  if (!Array.isArray(imported) || imported.length > mostImported || !Array.isArray(installed) || !Array.isArray(saved))
    return emptyLibrary;
  const kept = new Map<string, AddonPack>();
  for (const pack of imported.flatMap(readable)) {
    const { id } = pack.metadata;
    if (!builtInPack(id) && !kept.has(id)) kept.set(id, pack);
  }
  const known = (ids: readonly unknown[]) =>
    [...new Set(ids)].filter((id): id is string => typeof id === 'string' && (kept.has(id) || !!builtInPack(id)));
  return { schemaVersion: 1, imported: [...kept.values()], installed: known(installed), saved: known(saved) };
}

function readable(stored: unknown): AddonPack[] {
  try {
    return [parseAddonPack(JSON.stringify(stored))];
  } catch {
    return [];
  }
}

export function writeAddonLibrary(library: AddonLibrary): void {
  const text = JSON.stringify(library);
  if (text.length > longestText)
    throw new Error('Библиотека дополнений заполнена (3 МБ). Удалите неиспользуемые импортированные пакеты.');
  try {
    localStorage.setItem(storageKey, text);
  } catch (failure) {
    throw new Error('Не удалось сохранить дополнения на устройстве.', { cause: failure });
  }
  fire(window, 'brindlarc-plugins-changed');
}

/** All packs, the built-in ones first, with the ids of those that are installed and saved. */
export function addonCatalog() {
  const { imported, installed, saved } = readAddonLibrary();
  return { packs: [...builtInAddonPacks, ...imported], installed, saved };
}

export function installedAddonPacks(): readonly AddonPack[] {
  const { packs, installed } = addonCatalog();
  return packs.filter(({ metadata }) => installed.includes(metadata.id));
}

/** Adds or renews a pack and puts its items into the editor. Gives it as it is stored. */
export function installAddonPack(given: AddonPack): AddonPack {
  const pack = parseAddonPack(JSON.stringify(given));
  const { id } = pack.metadata;
  const library = readAddonLibrary();
  const builtIn = builtInPack(id);
  if (builtIn && JSON.stringify(builtIn) !== JSON.stringify(pack))
    throw new Error('Этот идентификатор занят встроенным дополнением. Измените metadata.id.');
  const others = library.imported.filter(({ metadata }) => metadata.id !== id);
  if (!builtIn && others.length >= mostImported) throw new Error('Можно импортировать не более 24 дополнений.');
  writeAddonLibrary({
    ...library,
    imported: builtIn ? library.imported : [...others, pack],
    installed: withMark(library.installed, id, true),
  });
  return pack;
}

export function disableAddonPack(id: string): void {
  const library = readAddonLibrary();
  writeAddonLibrary({ ...library, installed: withMark(library.installed, id, false) });
}

/** Of a built-in pack only the marks go. */
export function removeAddonPack(id: string): void {
  const { imported, installed, saved, ...library } = readAddonLibrary();
  writeAddonLibrary({
    ...library,
    imported: imported.filter(({ metadata }) => metadata.id !== id),
    installed: withMark(installed, id, false),
    saved: withMark(saved, id, false),
  });
}

export function setAddonSaved(id: string, isSaved: boolean): void {
  if (!addonCatalog().packs.some(({ metadata }) => metadata.id === id)) throw new Error('Дополнение не найдено.');
  const library = readAddonLibrary();
  writeAddonLibrary({ ...library, saved: withMark(library.saved, id, isSaved) });
}
