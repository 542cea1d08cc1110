/*
 * Creates the room library, connects it with the kept rooms, the API and the callbacks of the app,
 * and hands it to the dialog. It is started by an effect and ended by that effect's cleanup, after
 * which an answer still on its way no longer reaches the list.
 */
import { useEffect, useRef, useState } from 'react';
import type { ProjectSummary } from '#animation/document';
import type { ReadProject } from '#animation/document/ui';
import {
  type CollaborationRoom,
  listCachedRooms,
  listUnsentRooms,
  pageOrigin,
  readCachedRoom,
} from '#collaboration/session';
import { type AccountUser, fetchApi } from '#platform';
import { CollaborationRoomLibrary } from './CollaborationRoomLibrary';
import { createRoomLibrary } from './createRoomLibrary';

interface RoomLibraryProps {
  /**
   * Null for a guest, for whom the library loads nothing and accepts no action but the login.
   */
  user: AccountUser | null;
  /** The account's own projects. */
  projects: readonly ProjectSummary[];
  readProject: ReadProject;
  /** The token of the invitation that led here, or "". */
  initialInvitation: string;
  onRequireLogin(): void;
  onOpen(room: CollaborationRoom): Promise<void>;
  onClose(): void;
}

/** The dialog with the shared projects of one account; another account needs another one, by a React `key`. */
export function CollaborationRoomLibraryController(props: RoomLibraryProps) {
  const { user, projects, initialInvitation, onClose } = props;
  // The library is created once but calls back much later. Through this ref it reaches the props
  // of the latest render; captured directly, they would stay those of the first.
  const latest = useRef(props);
  latest.current = props;
  // The initialiser runs on mount only, so the user's id and `origin` are fixed from then on.
  // `currentOrigin` is passed as a function, which lets the library notice that the origin has
  // changed.
  const [library] = useState(() =>
    createRoomLibrary({
      userId: user?.id,
      origin: pageOrigin(),
      currentOrigin: pageOrigin,
      request: fetchApi,
      listCachedRooms,
      listUnsentRooms,
      readCachedRoom,
      projects: () => latest.current.projects,
      readProject: (project) => latest.current.readProject(project),
      onRequireLogin: () => latest.current.onRequireLogin(),
      onOpen: (room) => latest.current.onOpen(room),
    }),
  );
  // `start` returns the function that ends the library, and React gets it as the cleanup. Starting
  // again after an end works, as under Strict Mode, because `start` resets the flag.
  useEffect(() => library.start(), [library]);
  return (
    <CollaborationRoomLibrary
      library={library}
      isSignedIn={user !== null}
      projects={projects}
      initialInvitation={initialInvitation}
      onClose={onClose}
    />
  );
}
