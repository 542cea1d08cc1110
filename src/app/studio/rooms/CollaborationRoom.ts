import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { EditorSession } from '#animation/editor/ui';
import type { AccountUser } from '#platform';
import type { Server } from '../StudioServices';

/** A shared project as the server sends it. */
export interface CollaborationRoom {
  id: string;
  project: AnimationProject;
}

/** One open shared project. Once it closes it takes no more edits, even if closing fails. */
export interface CollaborationSession extends EditorSession {
  flush(): Promise<void>;
  close(): Promise<void>;
}

/** What the pages use of shared projects. */
export interface Collaboration {
  CollaborationSession: new (
    room: CollaborationRoom,
    userId: string,
    origin: string,
    readers: { currentUserId(): string | undefined; currentOrigin(): string },
  ) => CollaborationSession;
  /** The room with its shared pictures in place. */
  downloadSharedMedia<Room extends CollaborationRoom>(
    room: Room,
    options: { roomId: string; cacheScope: string; request: Server['fetchApi'] },
  ): Promise<Room>;
  clearCollaborationCache(origin: string, userId: string): Promise<void>;
  clearSharedMediaScope(scope: string): Promise<void>;
}

export interface CollaborationScreens {
  CollaborationRoomLibraryController: ComponentType<{
    user: AccountUser | null;
    projects: AnimationProject[];
    initialInvitation: string;
    onRequireLogin(): void;
    onOpen(room: CollaborationRoom): Promise<void>;
    onClose(): void;
  }>;
}
