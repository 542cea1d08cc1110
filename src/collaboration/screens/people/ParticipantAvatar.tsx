import { type CSSProperties, useState } from 'react';
import styles from './ParticipantAvatar.module.css';
import { participantInitials } from './participantName';

interface ParticipantAvatarProps {
  name: string;
  url?: string | null | undefined;
  /** The colour in which the others see this participant. */
  color?: string | undefined;
}

/** A member's picture or initials, in the colour of their marks. The name stands beside it or on its button. */
export function ParticipantAvatar({ name, url, color }: ParticipantAvatarProps) {
  const [brokenUrl, setBrokenUrl] = useState('');
  const shownUrl = url?.startsWith('https://') && url !== brokenUrl ? url : undefined;
  return (
    <span
      className={styles.avatar}
      aria-hidden="true"
      {...(color && { style: { '--participant': color } as CSSProperties })}
    >
      {shownUrl ? (
        <img src={shownUrl} alt="" loading="lazy" referrerPolicy="no-referrer" onError={() => setBrokenUrl(shownUrl)} />
      ) : (
        participantInitials(name)
      )}
    </span>
  );
}
