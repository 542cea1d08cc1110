import { UserIcon } from '@phosphor-icons/react/dist/csr/User';
import { useState } from 'react';
import styles from './Avatar.module.css';
import { classNames } from './classNames';

interface AvatarProps {
  user: { username: string | null; avatarUrl: string | null };
  large?: boolean;
}

/** A person's picture, or the first letter of the user name. Pictures come only over a safe connection. */
export function Avatar({ user: { username, avatarUrl }, large = false }: AvatarProps) {
  const [brokenUrl, setBrokenUrl] = useState('');
  const url = avatarUrl?.startsWith('https://') && avatarUrl !== brokenUrl ? avatarUrl : null;
  return (
    <span className={classNames('avatar', large && 'large', styles.avatar, large && styles.large)}>
      {url ? (
        <img src={url} alt="" referrerPolicy="no-referrer" onError={() => setBrokenUrl(url)} />
      ) : (
        (username && [...username][0].toUpperCase()) || <UserIcon size={large ? 38 : 19} />
      )}
    </span>
  );
}
