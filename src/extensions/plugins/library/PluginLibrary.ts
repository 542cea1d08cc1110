import { isRecord } from '#animation/document';
import { fire } from '#platform';
import { type PluginManifest, parsePluginManifest } from '../PluginManifest';
import { builtInPlugins } from './builtInPlugins';

/** The plugins of this device. */
export interface PluginLibrary {
  /** The user's own and those from the community. */
  readonly imported: readonly PluginManifest[];
  /** Ids of those whose commands are in the editor; as `saved` also of built-in ones. */
  readonly installed: readonly string[];
  readonly saved: readonly string[];
}

const storageKey = 'frestovane-editor-plugins:v1';
const mostImported = 32;
const emptyLibrary: PluginLibrary = { imported: [], installed: [], saved: [] };

const builtInPlugin = (id: string) => builtInPlugins.find((plugin) => plugin.id === id);

/** What can't be read counts as nothing, and is replaced at the next change. */
export function readPluginLibrary(): PluginLibrary {
  try {
    return normalised(JSON.parse(localStorage.getItem(storageKey) ?? 'null'));
  } catch {
    return emptyLibrary;
  }
}

function normalised(stored: unknown): PluginLibrary {
  if (!isRecord(stored)) return emptyLibrary;
  const { imported, installed, saved } = stored;
  if (!Array.isArray(imported) || imported.length > mostImported || !Array.isArray(installed) || !Array.isArray(saved))
    return emptyLibrary;
  const kept = new Map<string, PluginManifest>();
  for (const plugin of imported.flatMap(readable))
    if (!builtInPlugin(plugin.id) && !kept.has(plugin.id)) kept.set(plugin.id, plugin);
  const known = (ids: readonly unknown[]) =>
    [...new Set(ids)].filter((id): id is string => typeof id === 'string' && (kept.has(id) || !!builtInPlugin(id)));
  return { imported: [...kept.values()], installed: known(installed), saved: known(saved) };
}

function readable(stored: unknown): PluginManifest[] {
  try {
    return [parsePluginManifest(JSON.stringify(stored))];
  } catch {
    return [];
  }
}

export function writePluginLibrary(library: PluginLibrary): void {
  localStorage.setItem(storageKey, JSON.stringify(library));
  fire(window, 'frestovane-editor-plugins-changed');
}

export function allPlugins({ imported }: PluginLibrary = readPluginLibrary()): readonly PluginManifest[] {
  return [...builtInPlugins, ...imported];
}

/** Adds or renews a plugin and puts its commands into the editor, or takes them out. */
export function installPlugin(manifest: PluginManifest, isInstalled = true): void {
  const text = JSON.stringify(manifest);
  const plugin = parsePluginManifest(text);
  const builtIn = builtInPlugin(plugin.id);
  if (builtIn && JSON.stringify(builtIn) !== text)
    throw new Error('Этот ID занят встроенным плагином. Задайте собственный ID.');
  const { imported, installed, saved } = readPluginLibrary();
  const others = imported.filter(({ id }) => id !== plugin.id);
  const next = builtIn ? imported : [...others, plugin];
  if (next.length > mostImported) throw new Error('На устройстве может быть не более 32 собственных плагинов.');
  writePluginLibrary({ imported: next, installed: withMark(installed, plugin.id, isInstalled), saved });
}

export function setPluginSaved(id: string, isSaved: boolean): void {
  const library = readPluginLibrary();
  if (!allPlugins(library).some((plugin) => plugin.id === id)) throw new Error('Плагин не найден.');
  writePluginLibrary({ ...library, saved: withMark(library.saved, id, isSaved) });
}

/** Of a built-in plugin only the marks go. */
export function removePlugin(id: string): void {
  const { imported, installed, saved } = readPluginLibrary();
  writePluginLibrary({
    imported: imported.filter((plugin) => plugin.id !== id),
    installed: withMark(installed, id, false),
    saved: withMark(saved, id, false),
  });
}

/** The ids with this one or without it. */
export function withMark(ids: readonly string[], id: string, isMarked: boolean): readonly string[] {
  if (!isMarked) return ids.filter((each) => each !== id);
  return ids.includes(id) ? ids : [...ids, id];
}
