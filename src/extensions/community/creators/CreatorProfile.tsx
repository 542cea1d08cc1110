/*
 * Draws a creator's picture, name, bio and Telegram links from two sources: the `AccountUser` the
 * caller already holds, and a fuller answer asked for by that user's id. Until the answer is
 * there, the caller's user fills the picture and the name, while the bio and the links wait. A
 * failure shows its text beside a button that asks again.
 */
import { getCreator } from '#cloud';
import { type AccountUser, authorDisplayName, translate } from '#platform';
import { Avatar, Button, ErrorLine, Spinner, useAnswer } from '#platform/ui';
import styles from './CreatorProfile.module.css';
import { CreatorTelegramLink } from './CreatorTelegramLink';

/** Who a creator is and where else to find them. Until the server has told, what the studio already knows stands there. */
export function CreatorProfile({ user }: { user: AccountUser }) {
  const { answer, error, isWaiting, askAgain } = useAnswer(() => getCreator(user.id));
  const creator = answer?.user;
  // Both handles come from the answer alone, never from `user`. While one is absent or empty, its
  // whole row is left out, label included.
  const links = [
    { label: 'Автор в Telegram', handle: creator?.username, isChannel: false },
    { label: 'Telegram-канал', handle: creator?.telegramChannel, isChannel: true },
  ];
  return (
    <>
      <div className={styles.creator}>
        <Avatar large user={creator ?? user} />
        <h3>{authorDisplayName(creator ?? user)}</h3>
        {creator?.bio && <p>{creator.bio}</p>}
      </div>
      {isWaiting && (
        <p role="status" className={styles.waiting}>
          <Spinner />
          {translate('Загрузка')}
        </p>
      )}
      {error && (
        <div className={styles.failure}>
          <ErrorLine text={translate(error)} />
          <Button onClick={askAgain}>{translate('Повторить')}</Button>
        </div>
      )}
      {links.map(
        ({ label, handle, isChannel }) =>
          handle && (
            <div key={label} className={styles.link}>
              {translate(label)}
              <CreatorTelegramLink handle={handle} channel={isChannel} />
            </div>
          ),
      )}
    </>
  );
}
