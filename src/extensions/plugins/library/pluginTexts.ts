import { translate } from '#platform';
import type { PluginManifest } from '../PluginManifest';
import { builtInPlugins } from './builtInPlugins';

/** What a plugin says about itself: in the user's language if it ships with the studio, else as its author wrote it. */
export function pluginTexts({
  id,
  description,
  commands,
}: PluginManifest): Pick<PluginManifest, 'description' | 'commands'> {
  if (!builtInPlugins.some((own) => own.id === id)) return { description, commands };
  return {
    description: translate(description),
    commands: commands.map((command) => ({ ...command, name: translate(command.name) })),
  };
}
