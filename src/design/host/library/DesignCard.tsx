/*
 * Draws a design as a card: a large button with picture, title, date, size and state that opens
 * it, and below it the actions, which hand the same entry to the library. While `isWaiting` is
 * set, the actions are disabled, but the large button is only marked so for assistive technology
 * and still calls `openEntry`. For a user who comes from this design, an effect brings the card
 * into view and may give it the focus.
 */
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useLayoutEffect, useRef } from 'react';
import { conflictText, getPreferences, localeTags, translate } from '#platform';
import { Button, classNames, giveFocus, IconButton } from '#platform/ui';
import type { DesignLibrary } from './createDesignLibrary';
import styles from './DesignCard.module.css';
import { DesignPicture } from './DesignPicture';
import type { DesignEntry } from './listDesignEntries';

interface DesignCardProps {
  library: DesignLibrary;
  design: DesignEntry;
  isWaiting: boolean;
  /** The user comes from there, and goes on here. */
  wasOpen: boolean;
}

/** One design of the library. */
export function DesignCard({ library, design, isWaiting, wasOpen }: DesignCardProps) {
  const { title, updatedAt, byteLength, hasOriginal } = design;
  const card = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was edited has another place once the list knows of it
  useLayoutEffect(() => {
    if (!wasOpen) return;
    // The first button in the card is the one that opens the design; an action placed before it
    // would get the focus instead.
    const opener = card.current?.querySelector('button');
    opener?.scrollIntoView({ block: 'nearest' });
    // The body is active when no element has the focus. If the user has already put it elsewhere,
    // it stays there.
    if (opener && document.activeElement === document.body) giveFocus(opener, false);
  }, [wasOpen, updatedAt]);
  const date = new Date(updatedAt).toLocaleDateString(localeTags[getPreferences().language]);
  // In whole KiB: 1536 bytes show as 2, and fewer than 512 as 0.
  const size = `${Math.round(byteLength / 1024)} KiB`;
  return (
    <article ref={card} aria-label={title} className={styles.card}>
      <button type="button" className={styles.open} aria-disabled={isWaiting} onClick={() => library.openEntry(design)}>
        <DesignPicture key={updatedAt} design={design} userId={library.servedUser()} />
        <b>{title}</b>
        <small>
          .fig · {date} · {size} ·{' '}
          <span className={classNames(design.conflict && styles.conflict)}>{translate(stateOf(design))}</span>
        </small>
      </button>
      <div className={styles.actions}>
        <IconButton label={translate('Скачать .fig')} disabled={isWaiting} onClick={() => library.download(design)}>
          <DownloadSimpleIcon />
        </IconButton>
        <IconButton
          label={translate('Копировать дизайн')}
          disabled={isWaiting}
          onClick={() => library.duplicate(design)}
        >
          <CopySimpleIcon />
        </IconButton>
        <IconButton
          label={translate('Удалить дизайн')}
          disabled={isWaiting}
          onClick={() => library.askToDelete(design)}
        >
          <TrashIcon />
        </IconButton>
        {hasOriginal && (
          <Button kind="quiet" disabled={isWaiting} onClick={() => library.downloadOriginal(design)}>
            {translate('Исходный .fig')}
          </Button>
        )}
      </div>
    </article>
  );
}

/**
 * Gives the Russian text, which the card translates. The order counts: a conflict hides that there
 * are local edits, and edits hide that the design is in the cloud. A version of 0 counts as none.
 */
function stateOf({ conflict, isGone, dirty, remoteVersion, baseVersion }: DesignEntry): string {
  if (conflict) return conflictText(isGone);
  if (dirty) return 'Локальные правки';
  return remoteVersion || baseVersion ? 'В облаке' : 'На устройстве';
}
