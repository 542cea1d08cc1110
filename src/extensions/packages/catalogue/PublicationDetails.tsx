/*
 * Shows everything about the publication that the catalogue holds as open, and offers to install,
 * save, report or withdraw it. Each action goes through the catalogue, whose busy field locks the
 * buttons here while one runs. Closing also goes through it and is ignored during work, so the
 * dialog stays until the result is known. Only the question before a withdrawal is local state.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { useState } from 'react';
import { useStore } from 'zustand';
import { AuthorLine, CreatorTelegramLink, ReportDialog } from '#extensions/community/ui';
import { type AccountUser, translate, translateCount } from '#platform';
import { Button, DeletionDialog, DialogActions, ModalDialog } from '#platform/ui';
import type { PackageKind } from '../PackageKind';
import styles from './CommunityPackages.module.css';
import { InstallButton, type ShownPublication } from './InstallButton';
import { publishedAgeLine } from './publicationTexts';

interface PublicationDetailsProps extends ShownPublication {
  /**
   * Null for a guest. The comparison of author ids then fails, so a guest is offered the report
   * and not the withdrawal.
   */
  user: AccountUser | null;
  /**
   * Used for reports only; the other actions tell their results through the notify that the
   * catalogue was made with.
   */
  notify(text: string): void;
}

/** All about one publication. */
export function PublicationDetails({ user, notify, ...shown }: PublicationDetailsProps) {
  const { catalogue, kind, publication } = shown;
  // These come from the publication in the catalogue's store. toggleSaved merges the server's
  // answer into it, so the bookmark follows without the dialog being opened again.
  const { id, name, author, version, description, saved, saves, creators } = publication;
  const busy = useStore(catalogue.store, (state) => state.busy);
  // Nothing sets this back after a withdrawal, because success clears the details and takes this
  // whole component away. After a failure the details stay, so the question stays open too and can
  // be confirmed again.
  const [isLeaving, setLeaving] = useState(false);
  return (
    <ModalDialog title={name} onClose={catalogue.closeDetails}>
      <AuthorLine user={author} />
      <p className={styles.facts}>{`${translate('Версия')} ${version} · ${translateCount(saves, 'saves')}`}</p>
      <p className={styles.description}>{description}</p>
      {kind === 'extension' && <p className={styles.facts}>{publishedAgeLine(publication)}</p>}
      {creators.length > 0 && (
        <div className={styles.creators}>
          <h3>{translate('Создатели в Telegram')}</h3>
          {creators.map((handle) => (
            <CreatorTelegramLink key={handle} handle={handle} />
          ))}
        </div>
      )}
      {kind === 'extension' && (
        <p>
          {translate(
            'Плагин запускается только по вашей команде и работает с текущим документом. Установка не запускает его код.',
          )}
        </p>
      )}
      {author.id === user?.id ? (
        <Button kind="danger" icon={<EyeSlashIcon />} disabled={busy !== null} onClick={() => setLeaving(true)}>
          {translate('Снять публикацию')}
        </Button>
      ) : (
        <ReportDialog
          kind={kind}
          id={id}
          authorId={author.id}
          signedIn={user !== null}
          notify={notify}
          onChange={catalogue.reported}
        />
      )}
      <DialogActions>
        <Button
          icon={<BookmarkSimpleIcon weight={saved ? 'fill' : 'regular'} />}
          disabled={busy !== null}
          onClick={() => catalogue.toggleSaved(publication)}
        >
          {translate(saved ? 'Сохранено' : 'Сохранить')}
        </Button>
        <InstallButton isMain {...shown} />
      </DialogActions>
      {isLeaving && (
        <DeletionDialog
          title={translate('Снять публикацию')}
          action={translate('Снять публикацию')}
          busy={busy?.kind === 'remove'}
          onDelete={() => catalogue.remove(publication)}
          onClose={() => setLeaving(false)}
        >
          <p>{translate(withdrawalQuestions[kind], { name })}</p>
        </DeletionDialog>
      )}
    </ModalDialog>
  );
}

/** A plugin runs only while its publication is there. */
const withdrawalQuestions = {
  extension: 'Убрать «{name}» из комьюнити? У всех, кто установил этот плагин, он перестанет работать.',
  addon: 'Убрать «{name}» из комьюнити? У тех, кто уже установил это дополнение, оно останется.',
} satisfies Record<PackageKind, string>;
