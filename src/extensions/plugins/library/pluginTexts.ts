import { translate } from '#platform';
import type { PluginManifest } from '../PluginManifest';
import { readProvenanceRecords } from '../provenance/ProvenanceRecord';
import { builtInPlugins } from './builtInPlugins';

interface PluginTexts extends Pick<PluginManifest, 'description' | 'commands'> {
  /** Who made it, its version, and where it comes from: a file can call itself and its author whatever it likes. */
  readonly maker: string;
}

/** What a plugin says about itself: in the user's language if it ships with the studio, else as its author wrote it. */
export function pluginTexts({ id, author, version, description, commands }: PluginManifest): PluginTexts {
  const isBuiltIn = builtInPlugins.some((builtIn) => builtIn.id === id);
  const other = readProvenanceRecords().has(id) ? 'из комьюнити' : 'из файла';
  const maker = [author, version, translate(isBuiltIn ? 'встроенный' : other)].join(' · ');
  if (!isBuiltIn) return { maker, description, commands };
  return {
    maker,
    description: translate(description),
    commands: commands.map((command) => ({ ...command, name: translate(command.name) })),
  };
}
