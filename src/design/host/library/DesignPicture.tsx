import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import type { CSSProperties } from 'react';
import { clamp } from '#basics';
import { classNames } from '#platform/ui';
import { type ShownPicture, useDesignPicture } from '../designs/useDesignPicture';
import styles from './DesignPicture.module.css';
import { type DesignEntry, isOutdated } from './listDesignEntries';

/** What a design looks like, on its card: as it lies on its page. What this device hasn't opened shows as the user's server has it. */
export function DesignPicture({ design, userId }: { design: DesignEntry; userId?: string | undefined }) {
  const { id, scope, remoteVersion } = design;
  const picture = useDesignPicture(id, scope, remoteVersion ? { userId, isNewer: isOutdated(design) } : undefined);
  return (
    <span className={styles.picture} style={{ background: picture?.ground }}>
      {picture ? (
        <img
          src={picture.address}
          alt=""
          decoding="sync"
          className={classNames(!picture.ground && styles.sheet)}
          style={formatOnCard(picture)}
        />
      ) : (
        picture === null && <FrameCornersIcon />
      )}
    </span>
  );
}

/** Of very long pages and rows only the beginning shows: the whole would be a line. */
function formatOnCard({ width, height }: ShownPicture): CSSProperties {
  return { '--ratio': clamp(width / height, 0.5, 3) } as CSSProperties;
}
