/*
 * Picks the plugins of a library that pass both the test of a tab and a text search.
 */
import { textMatches } from '#basics';
import type { PublicationTab } from '#cloud';
import { allPlugins, builtInPlugins, type PluginLibrary, type PluginManifest, pluginTexts } from '#extensions/plugins';

/** The plugins of a library that fit a search and a tab. */
export function listedPlugins(
  library: PluginLibrary,
  tab: PublicationTab,
  searchText: string,
): readonly PluginManifest[] {
  // Only the entry for the given tab is used; "yours" means not built in.
  const isOnTab = {
    templates: () => true,
    saved: (id: string) => library.saved.includes(id),
    yours: (id: string) => !builtInPlugins.some((own) => own.id === id),
  }[tab];
  // The manifest's own description is searched along with the one from pluginTexts, so either can
  // match.
  const wordsOf = (plugin: PluginManifest) =>
    [plugin.name, plugin.description, plugin.author, pluginTexts(plugin).description].join(' ');
  return allPlugins(library).filter((plugin) => isOnTab(plugin.id) && textMatches(wordsOf(plugin), searchText));
}
