/*
 * Collects optional creators and consent to the rules, then publishes a plugin or a pack.
 * Submitting runs in a fixed order: read the names, accept the terms, publish, and report whether
 * the result still waits for approval. An error at any of these steps stops the rest and appears
 * in the form, which keeps what was typed. While sending, the fields are disabled and the dialog
 * doesn't close.
 */
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { type FormEvent, useState } from 'react';
import { acceptCommunityTerms, publishPackage } from '#cloud';
import type { AddonPack } from '#extensions/addons';
import { CommunityRulesConsent } from '#extensions/community/ui';
import type { PluginManifest } from '#extensions/plugins';
import { failureMessage, translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog, TextArea } from '#platform/ui';
import type { PackageKind } from '../PackageKind';
import styles from './PackagePublishForm.module.css';
import { readCreators } from './readCreators';

interface PackagePublishFormProps {
  kind: PackageKind;
  /**
   * The heading tells the two apart by the presence of metadata, not by kind, so kind and value
   * must be passed to match.
   */
  value: PluginManifest | AddonPack;
  /** Others see it only after somebody has approved it. */
  isReviewed: boolean;
  onClose(): void;
  /** `isWaiting` until somebody has approved it. */
  onPublished(isWaiting: boolean): void;
}

/** The form with which a plugin or a pack reaches the catalogue. */
export function PackagePublishForm({ kind, value, isReviewed, onClose, onPublished }: PackagePublishFormProps) {
  /** Null until somebody types; then the server keeps those who were named before. */
  const [creators, setCreators] = useState<string | null>(null);
  const [isAccepted, setAccepted] = useState(false);
  const [isSending, setSending] = useState(false);
  const [error, setError] = useState('');

  async function send(event: FormEvent): Promise<void> {
    event.preventDefault();
    // Checked here as well as on the button, so that a submit arriving by another way can't
    // publish twice or without consent.
    if (isSending || !isAccepted) return;
    setSending(true);
    setError('');
    try {
      // Untouched and emptied fields differ: null sends undefined, while a field typed in and then
      // cleared sends an empty list. Names that can't be read throw here, before any request is
      // made.
      const names = creators === null ? undefined : readCreators(creators);
      // Awaited before publishing, so if accepting the terms fails, nothing is published.
      await acceptCommunityTerms();
      const { status, correction } = (await publishPackage(kind, value, names)).publication;
      // Either one is enough: a publication whose status is settled still counts as waiting while
      // its correction is pending.
      onPublished(status === 'pending' || correction === 'pending');
    } catch (failure) {
      setError(failureMessage(failure));
    }
    // Reached after success and failure alike, so the form can be sent or closed again.
    setSending(false);
  }

  return (
    <ModalDialog
      title={translate(kind === 'addon' ? 'Опубликовать дополнение' : 'Опубликовать плагин')}
      onClose={() => isSending || onClose()}
    >
      <form className={styles.form} onSubmit={send}>
        <h3>{'metadata' in value ? value.metadata.name : value.name}</h3>
        <p>
          {translate(
            isReviewed
              ? 'Публикация появится в комьюнити после проверки. Другие участники смогут добавить её в свой редактор.'
              : 'Публикация сразу появится в комьюнити. Другие участники смогут добавить её в свой редактор.',
          )}
        </p>
        <p>{translate('Ваш профиль Frestovane прикрепится к публикации автоматически.')}</p>
        <TextArea
          label={translate('Создатели в Telegram')}
          note={translate(
            'Необязательно: до 8 юзернеймов или ссылок t.me через запятую. Это указанные автором контакты, без подтверждения соавторства.',
          )}
          rows={2}
          maxLength={520}
          placeholder="@creator_one, @creator_two"
          disabled={isSending}
          value={creators ?? ''}
          onChange={({ target }) => setCreators(target.value)}
        />
        <CommunityRulesConsent
          accepted={isAccepted}
          isReviewed={isReviewed}
          disabled={isSending}
          onChange={setAccepted}
        />
        {error && <ErrorLine text={translate(error)} />}
        <DialogActions>
          <Button kind="main" type="submit" icon={<PaperPlaneTiltIcon />} busy={isSending} disabled={!isAccepted}>
            {translate(isReviewed ? 'Отправить на проверку' : 'Опубликовать')}
          </Button>
        </DialogActions>
      </form>
    </ModalDialog>
  );
}
