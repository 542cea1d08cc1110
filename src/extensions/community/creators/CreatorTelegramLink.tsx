import { openExternalUrl, translate } from '#platform';
import { Button } from '#platform/ui';
import styles from './CreatorTelegramLink.module.css';
import { normaliseTelegramHandle, telegramAddress } from './normaliseTelegramHandle';

interface CreatorTelegramLinkProps {
  handle: string;
  /** A public channel; otherwise a person. */
  channel?: boolean;
}

/** Opens somebody in Telegram, outside the studio. A name that can't be one shows nothing. */
export function CreatorTelegramLink({ handle, channel = false }: CreatorTelegramLinkProps) {
  const username = normaliseTelegramHandle(handle);
  if (!username) return null;
  return (
    <Button
      className={styles.link}
      aria-label={translate(channel ? 'Открыть канал @{username}' : 'Открыть @{username} в Telegram', { username })}
      onClick={() => openExternalUrl(telegramAddress(username))}
    >
      @{username}
    </Button>
  );
}
