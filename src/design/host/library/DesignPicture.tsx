import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { useEffect, useState } from 'react';
import { getDesignPicture } from '../designs/designPictures';
import styles from './DesignPicture.module.css';
import type { DesignEntry } from './listDesignEntries';

/** What a design looks like, as far as this device has shown it. Another state of it needs a new one. */
export function DesignPicture({ design: { id, scope } }: { design: DesignEntry }) {
  const [picture, setPicture] = useState<string>();
  useEffect(() => {
    let address = '';
    let isGone = false;
    getDesignPicture(id, scope).then((bytes) => {
      if (!bytes || isGone) return;
      address = URL.createObjectURL(new Blob([bytes.slice()], { type: 'image/png' }));
      setPicture(address);
    });
    return () => {
      isGone = true;
      URL.revokeObjectURL(address);
    };
  }, [id, scope]);
  return <span className={styles.picture}>{picture ? <img src={picture} alt="" /> : <FrameCornersIcon />}</span>;
}
