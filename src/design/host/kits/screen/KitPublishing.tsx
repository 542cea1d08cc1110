/*
 * Gathers what publishing a kit takes: consent to the community's rules and, if wanted, a .fig
 * file. The kit and the file belong to the shelf's `publishing` state and arrive as props, so
 * `attachDesign` changes them there, and calling it without a file takes the attachment away. Only
 * the consent is kept here.
 */
import { PaperclipIcon } from '@phosphor-icons/react/dist/csr/Paperclip';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { useState } from 'react';
import { useStore } from 'zustand';
import { CommunityRulesConsent } from '#extensions/community/ui';
import { translate } from '#platform';
import { Button, DialogActions, FileButton, ModalDialog } from '#platform/ui';
import type { KitShelf, KitShelfState } from './createKitShelf';
import styles from './UiKitsScreen.module.css';

/** With what a kit goes to the community. */
export function KitPublishing({
  shelf,
  kit,
  design,
  isReviewed,
}: NonNullable<KitShelfState['publishing']> & { shelf: KitShelf }) {
  // Also locks the file buttons and the consent, so that neither is changed through them while the
  // shelf is at work.
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  // Starts as false whenever the dialog is mounted, so each opening asks for consent anew. It
  // isn't handed to `publish`; it only enables the button.
  const [isAccepted, setAccepted] = useState(false);
  return (
    <ModalDialog title={translate('Опубликовать UI Kit')} onClose={shelf.stopPublishing}>
      <p className={styles.text}>
        {translate(
          '«{name}» станет доступен всем в комьюнити. Под публикацией появится ваш профиль Frestovane. Другие пользователи смогут сохранять и изменять копии компонентов.',
          { name: kit.metadata.name },
        )}
      </p>
      <div className={styles.attachment}>
        <FileButton
          label={translate('Прикрепить .fig к набору')}
          accept=".fig"
          icon={<PaperclipIcon />}
          disabled={isBusy}
          onChoose={shelf.attachDesign}
        >
          {translate('Прикрепить .fig к набору')}
        </FileButton>
        {design && (
          <Button kind="quiet" disabled={isBusy} onClick={() => shelf.attachDesign()}>
            {translate('Убрать файл .fig')}
          </Button>
        )}
      </div>
      <p className={styles.text}>
        {design?.filename ?? translate('Необязательно: исходный дизайн до 6 МиБ откроется в разделе «Дизайн».')}
      </p>
      <CommunityRulesConsent accepted={isAccepted} isReviewed={isReviewed} disabled={isBusy} onChange={setAccepted} />
      <DialogActions>
        <Button kind="main" icon={<PaperPlaneTiltIcon />} busy={isBusy} disabled={!isAccepted} onClick={shelf.publish}>
          {translate('Опубликовать набор')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
