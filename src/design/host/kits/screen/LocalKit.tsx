/*
 * Draws the card of a kit on the device, with buttons to bookmark, download, publish and delete
 * it. It works from a summary and mostly passes just the identifier to the shelf. It keeps no
 * state: a changed bookmark shows once the parent passes a new `kit`.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { SquaresFourIcon } from '@phosphor-icons/react/dist/csr/SquaresFour';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useStore } from 'zustand';
import { PackageCard } from '#extensions/plugins/ui';
import { translate, translateCount } from '#platform';
import { IconButton } from '#platform/ui';
import type { UiKitSummary } from '../UiKit';
import type { KitShelf } from './createKitShelf';

/** A kit on this device. */
export function LocalKit({ shelf, kit }: { shelf: KitShelf; kit: UiKitSummary }) {
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  // `bookmarked` is changed through `toggleBookmark`, apart from the `saved` mark of published
  // kits, which belongs to the account.
  const { metadata, bookmarked, componentCount } = kit;
  // On the device a kit goes by the `id` in its metadata, while a published kit has another beside
  // its metadata. `isPublished: false` below tells the shelf which kind it gets.
  const { id, name, version, description } = metadata;
  // `||` gives an empty description the general text too, which `??` would not.
  return (
    <PackageCard
      icon={<SquaresFourIcon />}
      name={name}
      maker={`${translateCount(componentCount, 'components')} · v${version}`}
      description={description || translate('Локальный векторный набор')}
      onOpen={() => shelf.openLocal(id)}
    >
      <IconButton
        label={`${translate(bookmarked ? 'Убрать из Saved' : 'В Saved')}: ${name}`}
        active={bookmarked}
        disabled={isBusy}
        onClick={() => shelf.toggleBookmark(kit)}
      >
        <BookmarkSimpleIcon weight={bookmarked ? 'fill' : 'regular'} />
      </IconButton>
      <IconButton
        label={translate('Скачать UI Kit: {v0}', { v0: name })}
        disabled={isBusy}
        onClick={() => shelf.download(id)}
      >
        <DownloadSimpleIcon />
      </IconButton>
      <IconButton
        label={translate('Опубликовать UI Kit: {v0}', { v0: name })}
        disabled={isBusy}
        onClick={() => shelf.startPublishing(id)}
      >
        <PaperPlaneTiltIcon />
      </IconButton>
      <IconButton
        label={translate('Удалить локальный UI Kit: {v0}', { v0: name })}
        disabled={isBusy}
        onClick={() => shelf.askToDelete({ id, name, isPublished: false })}
      >
        <TrashIcon />
      </IconButton>
    </PackageCard>
  );
}
