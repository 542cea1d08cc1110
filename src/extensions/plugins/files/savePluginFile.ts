import { saveJson } from '#platform';
import type { PluginManifest } from '../PluginManifest';

/** Saves a plugin as a file that can be changed and imported again. */
export function savePluginFile(plugin: PluginManifest, name = plugin.id): Promise<unknown> {
  return saveJson(plugin, `${name}.vuxextension.json`);
}
