import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { useDesignPicture } from '../designs/useDesignPicture';
import styles from './DesignPicture.module.css';
import type { DesignEntry } from './listDesignEntries';

/** What a design looks like, on its card. */
export function DesignPicture({ design: { id, scope } }: { design: DesignEntry }) {
  const picture = useDesignPicture(id, scope);
  return (
    <span className={styles.picture}>
      {picture ? <img src={picture.address} alt="" decoding="sync" /> : picture === null && <FrameCornersIcon />}
    </span>
  );
}
