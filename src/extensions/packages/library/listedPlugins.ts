import { allPlugins, builtInPlugins, type PluginLibrary, type PluginManifest } from '#extensions/plugins';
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
  return allPlugins(library).filter(
    ({ id, name, description, author }) =>
      isOnTab(id) && lower(`${name} ${description} ${author}`).includes(lower(searchText)),
  );
}
