/*
 * Keeps the add-on packs of this device in local storage and tells which are there, installed and
 * saved. `createDeviceLibrary` provides the operations, while this code supplies how packs are
 * identified, parsed, loaded and stored. A store that succeeds ends with an event on `window`, by
 * which others can learn of the change.
 */
import { createDeviceLibrary, type DeviceLibrary } from '#extensions/plugins';
import { fire } from '#platform';
import { type AddonPack, parseAddonPack } from './AddonPack';
import { builtInAddonPacks } from './builtInAddonPacks';

const storageKey = 'brindlarc-plugins:device:v1';
const schemaVersion = 1;
const longestText = 3_000_000;

export const {
  read: readAddonLibrary,
  install: installAddonPack,
  disable: disableAddonPack,
  remove: removeAddonPack,
  setSaved: setAddonSaved,
} = createDeviceLibrary<AddonPack>({
  builtIn: builtInAddonPacks,
  mostImported: 24,
  idOf: ({ metadata }) => metadata.id,
  parse: parseAddonPack,
  load() {
    const stored = JSON.parse(localStorage.getItem(storageKey) ?? 'null');
    // Empty storage parses to null and a library of another schema version doesn't match, so both
    // count as nothing stored.
    return stored?.schemaVersion === schemaVersion ? stored : null;
  },
  store: writeAddonLibrary,
  faults: {
    idTaken: 'Этот идентификатор занят встроенным дополнением. Измените metadata.id.',
    notFound: 'Дополнение не найдено.',
    full: 'Можно импортировать не более 24 дополнений.',
  },
});

function writeAddonLibrary(library: DeviceLibrary<AddonPack>): void {
  const text = JSON.stringify({ schemaVersion, ...library });
  // This counts characters, not bytes, and comes before writing, so the library stored earlier
  // stays as it was.
  if (text.length > longestText)
    throw new Error('Библиотека дополнений заполнена (3 МБ). Удалите неиспользуемые импортированные пакеты.');
  try {
    // `setItem` throws when the quota is used up, for example. The event is then not fired, since
    // nothing has changed.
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
  // The order is that of the catalog, not that in which packs were installed.
  const { packs, installed } = addonCatalog();
  return packs.filter(({ metadata }) => installed.includes(metadata.id));
}
