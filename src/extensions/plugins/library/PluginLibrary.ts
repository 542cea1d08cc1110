/*
 * Keeps the device's plugins: it configures the general device library with the manifest parser,
 * the built-in plugins and an entry in `localStorage`, and announces changes by a window event.
 */
import { fire } from '#platform';
import { type PluginManifest, parsePluginManifest } from '../PluginManifest';
import { builtInPlugins } from './builtInPlugins';
import { createDeviceLibrary, type DeviceLibrary } from './createDeviceLibrary';
import { storePlugins } from './storePlugins';

export type PluginLibrary = DeviceLibrary<PluginManifest>;

const storageKey = 'frestovane-editor-plugins:v1';

export const {
  read: readPluginLibrary,
  install: installPlugin,
  remove: removePlugin,
  setSaved: setPluginSaved,
} = createDeviceLibrary<PluginManifest>({
  builtIn: builtInPlugins,
  mostImported: 32,
  idOf: ({ id }) => id,
  parse: parsePluginManifest,
  // A missing entry loads as null; stored text that isn't JSON throws here.
  load: () => JSON.parse(localStorage.getItem(storageKey) ?? 'null'),
  store: writePluginLibrary,
  faults: {
    idTaken: 'Этот ID занят встроенным плагином. Задайте собственный ID.',
    notFound: 'Плагин не найден.',
    full: 'На устройстве может быть не более 32 собственных плагинов.',
  },
});

function writePluginLibrary(library: PluginLibrary): void {
  storePlugins(storageKey, library);
  // Fired after the storing call, so that no change is announced when that throws.
  fire(window, 'frestovane-editor-plugins-changed');
}

export function allPlugins({ imported }: PluginLibrary = readPluginLibrary()): readonly PluginManifest[] {
  // Built-in plugins come first. Without an argument the library is read anew on every call.
  return [...builtInPlugins, ...imported];
}
