/*
 * The props that the library of shared projects takes from the page around it: the user, their
 * projects, an invitation to begin with, and callbacks for login, opening and closing.
 */
import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { CollaborationRoom } from '#collaboration/session';
import type { AccountUser } from '#platform';

export interface CollaborationScreens {
  CollaborationRoomLibraryController: ComponentType<{
    user: AccountUser | null;
    projects: readonly AnimationProject[];
    initialInvitation: string;
    onRequireLogin(): void;
    onOpen(room: CollaborationRoom): Promise<void>;
    onClose(): void;
  }>;
}
