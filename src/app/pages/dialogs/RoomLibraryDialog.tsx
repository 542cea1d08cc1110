/*
 * Opens the library of shared projects, whose screen is loaded from the collaboration room. It
 * passes on the user, the user's own projects and an invitation, and leaves signing in, reading
 * and opening to the studio's services.
 */
import { identityOf } from '../../studio/AccountContext';
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { RoomDialog } from './RoomDialog';

/** The projects that the user shares with others. */
export function RoomLibraryDialog({ about: { invitation } }: { about: Overlays['roomLibrary'] }) {
  const { pages, account, cards, projects } = useStudio();
  // The account's state, from which the user and the key are taken; `account` above holds the
  // actions. A change of identity makes the controller start afresh.
  const context = useStudio((state) => state.account);
  const ownProjects = useStudio((state) => state.projects);
  const close = () => pages.closeOverlay('roomLibrary');
  return (
    <RoomDialog room="collaborationScreens">
      {({ CollaborationRoomLibraryController }) => (
        <CollaborationRoomLibraryController
          key={identityOf(context)}
          user={context.user}
          projects={ownProjects}
          readProject={cards.read}
          initialInvitation={invitation}
          onRequireLogin={account.requireLogin}
          onOpen={projects.openRoom}
          onClose={close}
        />
      )}
    </RoomDialog>
  );
}
