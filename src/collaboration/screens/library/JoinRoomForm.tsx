/*
 * A form with a single field, whose trimmed text is sent as "library.join". It doesn't check
 * whether the text is a link or a code; the library takes the token out of it.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { Button, TextField } from '#platform/ui';
import type { BusyAction } from '../useBusyAction';
import styles from './CollaborationRoomLibrary.module.css';
import type { CollaborationLibraryAction } from './createRoomLibrary';

interface JoinRoomFormProps {
  /**
   * Prefills the field, and makes the button the main one if it isn't empty.
   */
  initialInvitation: string;
  disabled: boolean;
  run: BusyAction<CollaborationLibraryAction>['run'];
}

/** Takes an invitation, as a link or its code alone. */
export function JoinRoomForm({ initialInvitation, disabled, run }: JoinRoomFormProps) {
  const [invitation, setInvitation] = useState(initialInvitation);
  return (
    <form
      className={styles.section}
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and reload the page.
        event.preventDefault();
        // The field is cleared in the callback and not right at the click, which would take the
        // text away before the outcome is known and leave nothing to try again with.
        run({ type: 'library.join', invitation: invitation.trim() }, () => setInvitation(''));
      }}
    >
      <h3>{translate('Присоединиться по ссылке или коду')}</h3>
      <div className={styles.fields}>
        <TextField
          aria-label={translate('Присоединиться по ссылке или коду')}
          required
          maxLength={2048}
          autoCapitalize="none"
          autoCorrect="off"
          autoComplete="off"
          spellCheck={false}
          value={invitation}
          disabled={disabled}
          onChange={({ target }) => setInvitation(target.value)}
        />
        <Button type="submit" kind={initialInvitation ? 'main' : 'plain'} disabled={disabled || !invitation.trim()}>
          {translate('Присоединиться')}
        </Button>
      </div>
    </form>
  );
}
