import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { useEffect, useState } from 'react';
import { getDesignPicture } from '../designs/designPictures';
import styles from './DesignPicture.module.css';
import type { DesignEntry } from './listDesignEntries';

/** What a design looks like, as far as this device has shown it. Another state of it needs a new one; until that is read, the one before stays. */
export function DesignPicture({ design: { id, scope } }: { design: DesignEntry }) {
  const name = `${scope} ${id}`;
  const [address, setAddress] = useState(() => shown.get(name)?.src);
  const [isRead, setRead] = useState(() => withoutPicture.has(name));
  useEffect(() => {
    let isGone = false;
    getDesignPicture(id, scope).then((bytes) => {
      if (isGone) return;
      if (bytes) setAddress(keepShown(name, bytes));
      else withoutPicture.add(name);
      setRead(true);
    });
    return () => {
      isGone = true;
    };
  }, [id, scope, name]);
  return (
    <span className={styles.picture}>
      {address ? <img src={address} alt="" decoding="sync" /> : isRead && <FrameCornersIcon />}
    </span>
  );
}

/** Pictures that cards have shown, so that those who come back have them in their first frame. The browser forgets an image that nobody holds. */
const shown = new Map<string, HTMLImageElement>();

const mostShown = 60;

const withoutPicture = new Set<string>();

function keepShown(name: string, bytes: Uint8Array): string {
  const image = new Image();
  image.src = URL.createObjectURL(new Blob([bytes.slice()], { type: 'image/png' }));
  const [oldest = name] = shown.size < mostShown ? [] : shown.keys();
  for (const left of new Set([oldest, name])) {
    URL.revokeObjectURL(shown.get(left)?.src ?? '');
    shown.delete(left);
  }
  shown.set(name, image);
  return image.src;
}
