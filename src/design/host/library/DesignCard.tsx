import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useEffect, useRef } from 'react';
import { PackageCard } from '#extensions/plugins/ui';
import { getPreferences, localeTags, translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import type { DesignLibrary } from './createDesignLibrary';
import styles from './DesignLibraryScreen.module.css';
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
  useEffect(() => {
    if (!wasOpen) return;
    card.current?.scrollIntoView({ block: 'nearest' });
    if (document.activeElement === document.body) card.current?.querySelector('button')?.focus({ preventScroll: true });
  }, [wasOpen]);
  const date = new Date(updatedAt).toLocaleDateString(localeTags[getPreferences().language]);
  const size = `${Math.round(byteLength / 1024)} KiB`;
  return (
    <PackageCard
      ref={card}
      picture={<DesignPicture key={updatedAt} design={design} />}
      icon={<span className={styles.badge}>.fig</span>}
      name={title}
      maker={`${date} · ${size}`}
      description={translate(stateOf(design))}
      onOpen={() => library.openEntry(design)}
    >
      <IconButton label={translate('Скачать .fig')} disabled={isWaiting} onClick={() => library.download(design)}>
        <DownloadSimpleIcon />
      </IconButton>
      <IconButton label={translate('Копировать дизайн')} disabled={isWaiting} onClick={() => library.duplicate(design)}>
        <CopySimpleIcon />
      </IconButton>
      <IconButton label={translate('Удалить дизайн')} disabled={isWaiting} onClick={() => library.askToDelete(design)}>
        <TrashIcon />
      </IconButton>
      {hasOriginal && (
        <Button kind="quiet" disabled={isWaiting} onClick={() => library.downloadOriginal(design)}>
          {translate('Исходный .fig')}
        </Button>
      )}
    </PackageCard>
  );
}

function stateOf({ conflict, dirty, remoteVersion, baseVersion }: DesignEntry): string {
  if (conflict) return 'Есть разные версии · создайте копию';
  if (dirty) return 'Локальные правки';
  return remoteVersion || baseVersion ? 'В облаке' : 'На устройстве';
}
