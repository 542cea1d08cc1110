/*
 * Draws the dialog with the shared projects: a notice for guests, the forms to create or join one,
 * and the list. The list and its loading state come from the library's store. Actions go to
 * `library.run` by way of `useBusyAction`, which adds the busy state and the error shown here.
 * Opening, creating, joining and refreshing are blocked while an action runs, while the list loads
 * and for guests.
 */
import { ArrowsClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowsClockwise';
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { useStore } from 'zustand';
import type { ProjectSummary } from '#animation/document';
import { shortDate, translate } from '#platform';
import { Button, ErrorLine, IconButton, ListRow, ModalDialog, Spinner } from '#platform/ui';
import { collaborationRoleLabels } from '../people/collaborationLabels';
import { useBusyAction } from '../useBusyAction';
import styles from './CollaborationRoomLibrary.module.css';
import { CreateRoomForm } from './CreateRoomForm';
import type { ListedRoom, RoomLibrary } from './createRoomLibrary';
import { JoinRoomForm } from './JoinRoomForm';

interface CollaborationRoomLibraryProps {
  /**
   * Made by `createRoomLibrary`. The caller starts and ends it; this component only reads its
   * store and runs actions.
   */
  library: RoomLibrary;
  isSignedIn: boolean;
  /**
   * Offered as sources for a new shared project, and compared with the rooms to note where the
   * user has a copy.
   */
  projects: readonly ProjectSummary[];
  /**
   * Empty if no invitation led here. Otherwise the form to join moves above the one to create.
   */
  initialInvitation: string;
  onClose(): void;
}

/** The shared projects of the user, and the ways to a new one: from a project, or by an invitation. */
export function CollaborationRoomLibrary(props: CollaborationRoomLibraryProps) {
  const { library, isSignedIn, projects, initialInvitation, onClose } = props;
  // `message` tells why the list isn't the server's and lasts until the next load; the `error` of
  // the next line belongs to an action. They are shown in different places and can appear
  // together.
  const { rooms, isLoading, isOffline, message } = useStore(library.store);
  const { busy, error, run } = useBusyAction(library.run);
  // The login button looks at `busy` alone, because with `isDisabled` a guest could never press
  // it.
  const isDisabled = busy || isLoading || !isSignedIn;
  // Built once and placed at one of two spots below. The form copies the invitation into its own
  // state on mount, so the key is what brings in another invitation: it makes React mount a new
  // form.
  const join = (
    <JoinRoomForm key={initialInvitation} initialInvitation={initialInvitation} disabled={isDisabled} run={run} />
  );
  return (
    <ModalDialog wide title={translate('Совместные проекты')} onClose={onClose}>
      <p className={styles.hint}>
        {translate('Один проект, независимые таймлайны. Изменения слоёв и ключей видны всем участникам.')}
      </p>
      {!isSignedIn && (
        <div className={styles.notice}>
          <p>{translate('Войдите в аккаунт, чтобы создавать совместные проекты и принимать приглашения.')}</p>
          <Button kind="main" disabled={busy} onClick={() => run({ type: 'library.login' })}>
            {translate('Войти в аккаунт')}
          </Button>
        </div>
      )}
      {error && <ErrorLine text={error} />}
      {/* Whoever comes with an invitation wants to accept it. */}
      {initialInvitation && join}
      <CreateRoomForm projects={projects} disabled={isDisabled} run={run} />
      {!initialInvitation && join}
      <section className={styles.section}>
        <div className={styles.heading}>
          <h3>{translate('Ваши совместные проекты')}</h3>
          {(busy || isLoading) && (
            <span role="status" className={styles.working}>
              <Spinner /> {translate('Выполняется…')}
            </span>
          )}
          <IconButton
            label={translate('Обновить список')}
            disabled={isDisabled}
            onClick={() => run({ type: 'library.refresh' })}
          >
            <ArrowsClockwiseIcon />
          </IconButton>
        </div>
        {message && (
          <p role="status" className={styles.hint}>
            {translate(message)}
          </p>
        )}
        {!rooms.length && !isLoading && <p className={styles.hint}>{translate('Совместных проектов пока нет.')}</p>}
        <div className={styles.rooms}>
          {rooms.map((room) => (
            <ListRow
              key={room.id}
              icon={<UsersThreeIcon />}
              {...(canOpen(room) && { mark: 'leads' })}
              note={noteOn(room, projects)}
              disabled={isDisabled || !canOpen(room)}
              onClick={() => run({ type: 'library.open', id: room.id })}
            >
              {room.title}
              {isOffline && ` · ${translate('Офлайн')}`}
            </ListRow>
          ))}
        </div>
      </section>
    </ModalDialog>
  );
}

/** What is archived can only be looked at by its owner, but nobody's own edits are locked away. */
const canOpen = ({ archived, role, hasUnsent }: ListedRoom) => !archived || role === 'owner' || hasUnsent === true;

/**
 * Puts together the small line under a room's title, with what needs attention first. For an
 * archived room with unsent edits and a copy, it names the unsent changes, the role, the archive,
 * the copy and then the date.
 */
function noteOn(room: ListedRoom, projects: readonly ProjectSummary[]): string {
  const { role, archived, revision, updatedAt, hasUnsent, isOnlyHere } = room;
  // Whoever was a member to the end got a copy under the same id.
  const hasCopy = projects.some(({ id }) => id === room.id);
  // Parts that don't apply come out as false or undefined and are filtered out before joining, so
  // no separator is left without text.
  return [
    isOnlyHere && translate('Только на этом устройстве'),
    hasUnsent &&
      translate(archived ? 'Есть неотправленные изменения' : 'Откройте, чтобы отправить изменения с этого устройства'),
    translate(collaborationRoleLabels[role]),
    archived ? translate('В архиве') : translate('Версия {revision}', { revision }),
    hasCopy && translate('Копия среди ваших проектов'),
    updatedAt && shortDate(updatedAt),
  ]
    .filter(Boolean)
    .join(' · ');
}
