/*
 * Shows a row that loads the blocked authors when clicked, and below it a button for each that
 * unblocks them. Both actions run through `attempt`, which reports failures and holds the waiting
 * state they share.
 */
import { useState } from 'react';
import { type BlockedAuthor, listBlockedAuthors, unblockAuthor } from '#cloud';
import { authorDisplayName, failureMessage, translate } from '#platform';
import { Button, DialogRows, ListRow, Spinner } from '#platform/ui';
import styles from './BlockedAuthors.module.css';

/** Lists whom the user has blocked, and lets them back in. */
export function BlockedAuthors({ notify }: { notify(text: string): void }) {
  // Undefined until the first load succeeds, which keeps "not asked yet" apart from an empty list
  // with its own text.
  const [authors, setAuthors] = useState<BlockedAuthor[]>();
  const [isWaiting, setWaiting] = useState(false);

  // Failures end here, so waiting is lifted either way and the list stays as it was.
  async function attempt(work: () => Promise<unknown>): Promise<void> {
    setWaiting(true);
    try {
      await work();
    } catch (failure) {
      notify(failureMessage(failure));
    }
    setWaiting(false);
  }

  const load = async () => setAuthors((await listBlockedAuthors()).authors);

  async function unblock(id: string): Promise<void> {
    await unblockAuthor(id);
    // Reached after the server has agreed; a refusal throws above and leaves the author listed.
    setAuthors((listed) => listed?.filter((author) => author.id !== id));
  }

  // While one action waits, the row ignores clicks and the buttons are disabled. The spinner
  // belongs to the first load; later ones keep the old list in view.
  return (
    <>
      <DialogRows>
        <ListRow
          mark="leads"
          aside={isWaiting && !authors && <Spinner />}
          aria-busy={isWaiting && !authors}
          onClick={() => isWaiting || attempt(load)}
        >
          {translate('Заблокированные авторы')}
        </ListRow>
      </DialogRows>
      {authors && (
        <div className={styles.authors}>
          {authors.map((author) => (
            <Button key={author.id} kind="quiet" disabled={isWaiting} onClick={() => attempt(() => unblock(author.id))}>
              {`${authorDisplayName(author, author.id)} · ${translate('Разблокировать')}`}
            </Button>
          ))}
          {authors.length === 0 && <p>{translate('Список пуст')}</p>}
        </div>
      )}
    </>
  );
}
