/*
 * Shows the profile form and keeps apart three sources for its fields: what the user has edited,
 * what the server answered, and what the signed-in user's record already holds. The first edit
 * copies the whole shown profile into `edited`, which is what is shown and saved from then on.
 * Until there is an answer or a draft the fields are locked and the main button's place is taken
 * by one that loads again. Saving goes through `saveProfile`; success is handed to `onSaved`, and
 * a refusal is shown in the form, which stays open.
 */
import { type FormEvent, useState } from 'react';
import { getProfile } from '#cloud';
import { type AccountUser, type CreatorProfile, failureMessage, translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog, TextArea, TextField, useAnswer } from '#platform/ui';
import styles from './ProfileSheet.module.css';
import { saveProfile } from './saveProfile';

interface ProfileSheetProps {
  user: AccountUser;
  /** What the user has already edited elsewhere, and why it could not be saved. */
  draft?: CreatorProfile;
  reason?: string;
  onSaved(user: AccountUser): void;
  onClose(): void;
}

/** The form for the public profile. It can be edited as soon as the server has told what the profile is now. */
export function ProfileSheet({ user, draft, reason = '', onSaved, onClose }: ProfileSheetProps) {
  // The user's record may lack any of these, and the fields need strings, if only to show while
  // locked.
  const { displayName = '', bio = '', telegramChannel = '' } = user;
  const [edited, setEdited] = useState(draft);
  const { answer, error, isWaiting, askAgain } = useAnswer(getProfile);
  const [isSaving, setSaving] = useState(false);
  const [failure, setFailure] = useState(reason);
  // The order matters: edits outrank the server's answer, so a late or repeated answer can't
  // replace what was typed or brought along as a draft.
  const profile = edited ?? answer?.profile ?? { displayName, bio, telegramChannel };
  const isLocked = isSaving || !(answer || edited);
  // A refused save comes first. A failed load counts only while nothing is edited, since a draft
  // can be saved without the server's answer.
  const shownError = failure || (edited ? '' : error);

  async function save(event: FormEvent): Promise<void> {
    // Keeps the browser from submitting the form itself and leaving the page.
    event.preventDefault();
    if (isLocked) return;
    setSaving(true);
    setFailure('');
    try {
      onSaved(await saveProfile(profile));
    } catch (refusal) {
      setFailure(failureMessage(refusal));
    }
    // Reached after a refusal too, so the fields unlock with their text intact and can be
    // corrected and sent again.
    setSaving(false);
  }

  const fieldOf = (name: keyof CreatorProfile) => ({
    value: profile[name],
    disabled: isLocked,
    // Takes the other two fields along as they are shown. Typing a bio over an answer named "Анна"
    // puts that name into `edited` as well, so a save sends all three.
    onChange: ({ target }: { target: { value: string } }) => setEdited({ ...profile, [name]: target.value }),
  });

  // Closing is ignored while a save runs, so its outcome, above all a refusal, still has a form to
  // appear in.
  return (
    <ModalDialog title={translate('Изменить профиль')} onClose={() => isSaving || onClose()}>
      <form className={styles.form} onSubmit={save}>
        <p>
          {translate(
            // Whoever signs in by e-mail has neither.
            user.username || user.avatarUrl
              ? 'Имя и описание видны рядом с вашими публикациями. Фото и username берутся из Telegram.'
              : 'Имя и описание видны рядом с вашими публикациями.',
          )}
        </p>
        <TextField
          label={translate('Имя в комьюнити')}
          maxLength={64}
          autoComplete="nickname"
          {...fieldOf('displayName')}
        />
        <TextArea
          label={translate('О себе')}
          note={`${profile.bio.length}/240`}
          rows={4}
          maxLength={240}
          {...fieldOf('bio')}
        />
        <TextField
          label={translate('Telegram-канал')}
          placeholder="@channel, https://t.me/channel"
          maxLength={64}
          autoCapitalize="none"
          autoCorrect="off"
          spellCheck={false}
          {...fieldOf('telegramChannel')}
        />
        <p>{translate('Укажите публичный канал. Ссылка появится в вашем профиле автора.')}</p>
        {shownError && <ErrorLine text={translate(shownError)} />}
        <DialogActions>
          {answer || edited ? (
            <Button key="save" kind="main" type="submit" busy={isSaving}>
              {translate('Сохранить профиль')}
            </Button>
          ) : (
            // Never the same button as the one that saves: its press would send the form.
            <Button key="again" busy={isWaiting} onClick={askAgain}>
              {translate(isWaiting ? 'Загрузка' : 'Повторить')}
            </Button>
          )}
        </DialogActions>
      </form>
    </ModalDialog>
  );
}
