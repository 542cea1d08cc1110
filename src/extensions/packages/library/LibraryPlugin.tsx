/*
 * Shows one plugin of this device as a card from which it can be switched on or off, saved,
 * downloaded, published and deleted. Whether it is installed or saved comes in as props: the
 * handlers change the library and rely on the parent to pass the new values. Actions on the
 * library run through attempt, which turns a failure into a notice. Deleting takes two steps, and
 * the open dialog is the only state kept here.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { ShareNetworkIcon } from '@phosphor-icons/react/dist/csr/ShareNetwork';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useEffect, useRef, useState } from 'react';
import {
  ageLine,
  agePolicyOf,
  builtInPlugins,
  installPlugin,
  type PluginManifest,
  pluginTexts,
  removePlugin,
  savePluginFile,
  setPluginSaved,
} from '#extensions/plugins';
import { PackageCard } from '#extensions/plugins/ui';
import { failureMessage, translate, translateCount } from '#platform';
import { Button, DeletionDialog, IconButton, useFocusReturn } from '#platform/ui';
import styles from './PluginLibraryScreen.module.css';

interface LibraryPluginProps {
  plugin: PluginManifest;
  isInstalled: boolean;
  isSaved: boolean;
  /** A link leads here. */
  isFocused: boolean;
  /**
   * Undefined leaves the publish button out; a built-in plugin has none in either case.
   */
  onPublish: ((plugin: PluginManifest) => void) | undefined;
  notify(text: string): void;
}

/** A plugin on this device. */
export function LibraryPlugin({ plugin, isInstalled, isSaved, isFocused, onPublish, notify }: LibraryPluginProps) {
  const { id, name, commands } = plugin;
  const { maker, description } = pluginTexts(plugin);
  // Own means no more than not built in, so a plugin installed from the community under its local
  // id counts as well.
  const isOwn = !builtInPlugins.some((builtIn) => builtIn.id === id);
  const [isLeaving, setLeaving] = useState(false);
  const card = useRef<HTMLElement>(null);
  // Depends on isFocused alone, so later renders, such as the one after a toggle, don't pull the
  // page back to this card.
  useEffect(() => {
    if (!isFocused) return;
    card.current?.scrollIntoView({ block: 'center' });
    // The card has just been centred; without preventScroll, focusing could move the page again.
    card.current?.focus({ preventScroll: true });
  }, [isFocused]);

  // After its removal the keyboard goes on where plugins come in.
  useFocusReturn('[data-device-plugins] button');

  // Builds a handler instead of running act at once. The await sits inside the try, so a
  // synchronous throw and a rejected promise both end as a notice.
  const attempt = (act: () => unknown) => async () => {
    try {
      await act();
    } catch (failure) {
      notify(failureMessage(failure));
    }
  };
  // Here isInstalled is still the value from before the switch, so true leads to the notice that
  // the plugin is now off. If installPlugin throws, attempt reports that and this notice is
  // skipped.
  function toggleInstalled(): void {
    installPlugin(plugin, !isInstalled);
    notify(isInstalled ? 'Плагин отключён.' : 'Плагин установлен. Кнопка пазла находится в редакторе.');
  }
  // The notice comes second, so a removal that throws is never announced as done.
  function remove(): void {
    removePlugin(id);
    notify('Плагин удалён.');
  }
  return (
    <PackageCard
      ref={card}
      isFocused={isFocused}
      icon={<PuzzlePieceIcon />}
      name={name}
      maker={maker}
      age={ageLine(agePolicyOf(plugin))}
      description={description}
    >
      <small className={styles.commands}>{`${translateCount(commands.length, 'commands')} · API 1`}</small>
      <Button aria-pressed={isInstalled} onClick={attempt(toggleInstalled)}>
        {translate(isInstalled ? 'Установлен' : 'Установить')}
      </Button>
      <div>
        <IconButton
          label={translate(isSaved ? 'Убрать плагин из Saved' : 'Сохранить плагин в Saved')}
          active={isSaved}
          onClick={attempt(() => setPluginSaved(id, !isSaved))}
        >
          <BookmarkSimpleIcon weight={isSaved ? 'fill' : 'regular'} />
        </IconButton>
        <IconButton label={`${translate('Скачать плагин')} ${name}`} onClick={attempt(() => savePluginFile(plugin))}>
          <FileArrowDownIcon />
        </IconButton>
        {isOwn && onPublish && (
          <IconButton label={translate('Опубликовать плагин')} onClick={() => onPublish(plugin)}>
            <ShareNetworkIcon />
          </IconButton>
        )}
        {isOwn && (
          <IconButton label={`${translate('Удалить плагин')} ${name}`} onClick={() => setLeaving(true)}>
            <TrashIcon />
          </IconButton>
        )}
      </div>
      {isLeaving && (
        <DeletionDialog
          title={translate('Удалить плагин')}
          onDelete={attempt(remove)}
          onClose={() => setLeaving(false)}
        >
          <p>{translate('Удалить «{name}» с этого устройства? Сделанное им в проектах сохранится.', { name })}</p>
        </DeletionDialog>
      )}
    </PackageCard>
  );
}
