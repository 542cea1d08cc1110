import { allPlugins, builtInPlugins, type PluginLibrary, type PluginManifest, pluginTexts } from '#extensions/plugins';
import { type Language, localeTags } from '#platform';
import type { CatalogueTab } from '../catalogue/createCatalogue';

/** The plugins of a library that fit a search and a tab. */
export function listedPlugins(
  library: PluginLibrary,
  tab: CatalogueTab,
  searchText: string,
  language: Language,
): readonly PluginManifest[] {
  const lower = (text: string) => text.toLocaleLowerCase(localeTags[language]);
  const isOnTab = {
    templates: () => true,
    saved: (id: string) => library.saved.includes(id),
    yours: (id: string) => !builtInPlugins.some((own) => own.id === id),
  }[tab];
  const wanted = lower(searchText.trim());
  const isFound = (plugin: PluginManifest) =>
    lower([plugin.name, plugin.description, plugin.author, pluginTexts(plugin).description].join(' ')).includes(wanted);
  return allPlugins(library).filter((plugin) => isOnTab(plugin.id) && isFound(plugin));
}
