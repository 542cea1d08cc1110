/*
 * Opens a shared project, either one whose room is already known or one that the server first
 * makes from a project of the user's. Both functions note the account before they wait and compare
 * it again after the request, so an answer meant for one user isn't opened for another. The second
 * hands the room it gets to `studio.projects.openRoom`.
 */
import type { AnimationProject } from '#animation/document';
import type { CollaborationRoom } from '../rooms/CollaborationRoom';
import type { Studio } from '../Studio';
import { accountCheck } from './openProject';

/** Opens a shared project. Until it is downloaded, what is open stays open. */
export async function openRoom(studio: Studio, room: CollaborationRoom): Promise<void> {
  const { projects, pages, rooms, services } = studio;
  const context = studio.state.account;
  const { origin, user } = context;
  if (!user) return pages.openOverlay('welcome');
  const check = accountCheck(studio, context);
  await projects.flushOpenWork();
  const { CollaborationSession, downloadSharedMedia } = await rooms.load('collaboration');
  const downloaded = await downloadSharedMedia(room, {
    roomId: room.id,
    cacheScope: `${origin}:${user.id}`,
    request: services.server.fetchApi,
  });
  check();
  await projects.replaceOpenWork(() => {
    // The callback runs when `replaceOpenWork` calls it, so the account is compared once more
    // right before a session is built for `user.id`.
    check();
    const session = new CollaborationSession(downloaded, user.id, origin, {
      // These read the account at the time of the call, so the session can compare it with the
      // fixed `user.id` and `origin` it was made for.
      currentUserId: () => studio.state.account.user?.id,
      currentOrigin: () => studio.state.account.origin,
    });
    return { project: downloaded.project, context, session };
  });
  pages.closeOverlay('roomLibrary');
  studio.store.setState({ openProjectMenu: null });
}

/** Makes a shared project of a project and opens it. */
export async function makeProjectCollaborative(studio: Studio, project: AnimationProject): Promise<void> {
  const context = studio.state.account;
  if (!context.user) return studio.account.requireLogin();
  await studio.projects.flushOpenWork();
  const answer = await studio.services.server.fetchApi('/api/collaboration/projects', {
    method: 'POST',
    body: JSON.stringify({ project }),
  });
  accountCheck(studio, context)();
  // The session checks the room's fields when it opens it.
  await studio.projects.openRoom((answer as { room: CollaborationRoom }).room);
}
