/*
 * Lists the device's plugins for one tab and search, with buttons to save the API guide and to
 * import a plugin. The library is read here once for the whole list, and each card gets its
 * installed and saved flags from that value. Cards write to the library themselves, so the list is
 * right again only when useLibrary delivers a new value. Failures to save the guide are passed to
 * notify.
 */
import { BookOpenIcon } from '@phosphor-icons/react/dist/csr/BookOpen';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import type { PublicationTab } from '#cloud';
import { type PluginManifest, readPluginLibrary } from '#extensions/plugins';
import { ImportPluginButton, useLibrary } from '#extensions/plugins/ui';
import { failureMessage, translate } from '#platform';
import { Button, CardGrid, EmptyState } from '#platform/ui';
import { LibraryPlugin } from './LibraryPlugin';
import { listedPlugins } from './listedPlugins';
import styles from './PluginLibraryScreen.module.css';
import { savePluginGuide } from './savePluginGuide';

interface PluginLibraryScreenProps {
  /** "yours" are those that were imported. */
  tab: PublicationTab;
  /**
   * Narrows the list within the chosen tab; it doesn't reach across tabs.
   */
  searchQuery: string;
  /** The plugin to which a link leads. */
  focusPluginId?: string;
  /**
   * Handed to each card as it is; left out, no card offers publishing.
   */
  onPublish?(plugin: PluginManifest): void;
  notify(text: string): void;
}

/** The plugins on this device, and all that one needs to write another. */
export function PluginLibraryScreen({ tab, searchQuery, focusPluginId, onPublish, notify }: PluginLibraryScreenProps) {
  // The event name must match the one that library changes are announced with, since the cards
  // keep no copy of these flags and would go on showing old ones.
  const library = useLibrary(readPluginLibrary, 'frestovane-editor-plugins-changed');
  // Computed from the current library on each render, so a plugin taken out of saved leaves that
  // tab with the next library value. An empty result may mean an empty tab or a search without
  // matches.
  const plugins = listedPlugins(library, tab, searchQuery);
  return (
    <section aria-label={translate('Плагины на устройстве')} data-device-plugins="">
      <div className={styles.toolbar}>
        <h2>{translate('Плагины на устройстве')}</h2>
        <Button
          icon={<BookOpenIcon />}
          onClick={() => savePluginGuide().catch((failure) => notify(failureMessage(failure)))}
        >
          {translate('Гайд по API')}
        </Button>
        <ImportPluginButton success="Плагин установлен. Откройте его кнопкой пазла в редакторе." notify={notify} />
      </div>
      <CardGrid>
        {plugins.map((plugin) => (
          <LibraryPlugin
            key={plugin.id}
            plugin={plugin}
            isInstalled={library.installed.includes(plugin.id)}
            isSaved={library.saved.includes(plugin.id)}
            isFocused={plugin.id === focusPluginId}
            onPublish={onPublish}
            notify={notify}
          />
        ))}
      </CardGrid>
      {!plugins.length && (
        <EmptyState
          icon={<PuzzlePieceIcon />}
          title={translate(
            tab === 'saved' ? 'Сохранённых плагинов пока нет' : 'Импортируйте свой функциональный плагин',
          )}
        />
      )}
      <p className={styles.note}>
        {translate(
          'Плагины добавляют команды и инструменты редактора. Это локальный каталог Frestovane и ваши импортированные плагины. Наборы фигур и пресеты — в «Дополнениях».',
        )}
      </p>
    </section>
  );
}
