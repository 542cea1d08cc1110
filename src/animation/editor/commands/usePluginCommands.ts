/*
 * Turns the commands of the installed plugins into palette rows inside an effect, and puts them
 * into React state when the dynamic import has settled. A new run starts when the read-only flag
 * or the screen changes, so a change in the plugin library alone starts none.
 */
import { useEffect, useState } from 'react';
import { type PaletteCommand, translate, withTexts } from '#platform';
import { useEditor } from '../useEditor';

/** The commands of the installed plugins, for the palette. They come once the plugins' room is loaded; until then there are none. */
export function usePluginCommands(): readonly PaletteCommand[] {
  const { screen, state } = useEditor();
  const [commands, setCommands] = useState<readonly PaletteCommand[]>([]);
  const disabled = state.isReadOnly;
  useEffect(() => {
    let isShown = true;
    withTexts(import('#extensions/plugins')).then(
      ({ allPlugins, pluginTexts, readPluginLibrary }) => {
        const { installed } = readPluginLibrary();
        const plugins = allPlugins().filter(({ id }) => installed.includes(id));
        // Plugin "a" with command "b" gives the id "plugin-a:b", so equal command ids of two
        // plugins stay apart.
        const rows = plugins.flatMap((plugin) => {
          const { commands, description } = pluginTexts(plugin);
          return commands.map(({ id, name }) => ({
            id: `plugin-${plugin.id}:${id}`,
            label: `${plugin.name}: ${name}`,
            category: translate('Плагины редактора'),
            keywords: description,
            disabled,
            run: () => screen.runPluginCommand({ pluginId: plugin.id, commandId: id }),
          }));
        });
        // An import can't be cancelled: rows of an older run would otherwise overwrite newer ones.
        if (isShown) setCommands(rows);
      },
      (failure) => console.warn('The commands of plugins are not in the palette:', failure),
    );
    return () => {
      isShown = false;
    };
  }, [disabled, screen]);
  return commands;
}
