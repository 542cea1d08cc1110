import { installPlugin } from '../library/PluginLibrary';
import { parsePluginManifest } from '../PluginManifest';
import { forgetProvenance } from '../provenance/ProvenanceRecord';

/** Installs a plugin from a file. Wherever another one of this id came from, this one didn't. */
export async function importPluginFile(file: File): Promise<void> {
  if (file.size > 256_000) throw new Error('Плагин больше 256 КБ.');
  const plugin = installPlugin(parsePluginManifest(await file.text()));
  forgetProvenance(plugin.id);
}
