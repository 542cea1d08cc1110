/*
 * Wires together what shared projects need: stores over one database, the sockets of open projects
 * and the routes that use both. The parts are built in order of need, each handed to those that
 * come after it, so that routes and sockets work with the same memberships, projects and pictures.
 * What goes back to the caller is the list of routes, a way to read a project for publishing, the
 * step before an account ends, and the end of the sockets.
 */
import type { Sessions } from '../accounts/sessions';
import { forSockets } from '../answers/Route';
import type { BlockedAuthors } from '../community/blockedAuthors';
import type { Database } from '../database/openDatabase';
import type { ProjectShelf } from '../projects/projectShelf';
import { discussionRoutes } from './discussion/discussionRoutes';
import { createRoomSockets } from './live/roomSockets';
import { createTickets } from './live/tickets';
import { createForgetHistory } from './members/forgetHistory';
import { createForMembers } from './members/forMembers';
import { createLeaveCopies } from './members/leaveCopies';
import { memberRoutes } from './members/memberRoutes';
import { createMemberships } from './members/memberships';
import { pictureRoutes } from './pictures/pictureRoutes';
import { createPictureStore } from './pictures/pictureStore';
import { createUnusedPictures } from './pictures/unusedPictures';
import { createRoomCards } from './projects/roomCards';
import { roomRoutes } from './projects/roomRoutes';
import { createSharedProjects } from './projects/sharedProjects';
import { createSharedSpace } from './projects/sharedSpace';
import { createChangeProject } from './versions/changeProject';
import { checkpointRoutes } from './versions/checkpointRoutes';
import { historyRoutes } from './versions/historyRoutes';
import { createKeepEarlier } from './versions/keepEarlier';
import { createKeepReplaced } from './versions/keepReplaced';
import { createKeptStates } from './versions/keptStates';
import { variantRoutes } from './versions/variantRoutes';

/** Shared projects: their requests, and the socket of everybody who has one open. */
export function createCollaboration(
  database: Database,
  sessions: Sessions,
  blockedAuthors: BlockedAuthors,
  shelf: ProjectShelf,
) {
  const forgetHistory = createForgetHistory(database);
  const memberships = createMemberships(database, forgetHistory);
  // The picture store and the shared space get this same object, so it has to exist before either
  // of them.
  const unused = createUnusedPictures(database);
  const space = createSharedSpace(database, unused);
  const pictures = createPictureStore(database, space, unused);
  const projects = createSharedProjects(database, pictures);
  const cards = createRoomCards(database, memberships, projects);
  // One set of tickets serves both sides: the room routes and the sockets get the same object, and
  // with two of them neither would know the other's tickets.
  const tickets = createTickets();
  const { roomFor } = cards;
  const keepEarlier = createKeepEarlier(database, projects, space);
  const sockets = createRoomSockets({ sessions, memberships, projects, tickets, keepEarlier, roomFor });
  const forMembers = createForMembers(memberships);
  const changeProject = createChangeProject(projects, sockets, createKeepReplaced(database, projects, space));
  // Checkpoints and variants share this bundle; changeProject in it already holds the sockets.
  const versions = { projects, pictures, sockets, space, changeProject };
  const leaveCopies = createLeaveCopies(database, {
    projects,
    shelf,
    keptStates: createKeptStates(database, pictures),
  });

  /** Archives a project, of which everybody but its owner keeps a copy among their own ones. */
  function endSharing(roomId: string, ownerId: string): Promise<void> {
    // A function instead of a list, so that the members are read when leaveCopies asks for them.
    // With the owner A and the members B and C it gives B and C.
    const others = () =>
      memberships
        .list(roomId)
        .map(({ user }) => user.id)
        .filter((id) => id !== ownerId);
    // Once it is archived they have their copies, unless that was done by an earlier version of the studio.
    const lackCopies = () => others().filter((id) => !shelf.kindOf(id, roomId));
    // Archiving is handed over as a callback, so leaveCopies decides when it happens in relation
    // to the copies. For a project that is archived already, only members without an entry for it
    // on their shelf are named, so a repeated call makes no second copy for the others.
    return leaveCopies(roomId, memberships.isArchived(roomId) ? lackCopies : others, () => cards.archive(roomId));
  }

  return {
    routes: [
      forSockets('/api/collaboration/socket', sockets.connect),
      ...roomRoutes(forMembers, { memberships, projects, cards, tickets, sockets, space, endSharing }),
      ...memberRoutes(forMembers, database, memberships, sockets, roomFor, leaveCopies),
      ...pictureRoutes(forMembers, database, pictures),
      ...discussionRoutes(forMembers, database, blockedAuthors, sockets, projects),
      ...historyRoutes(forMembers, database),
      ...checkpointRoutes(forMembers, database, versions),
      ...variantRoutes(forMembers, database, versions),
    ],
    /** A shared project as it is now, for those who may publish it: its observers may not. */
    projectFor(userId: string, roomId: string) {
      // Somebody without a role gets undefined, as if there were no such project. A member goes on
      // to the check, whose result isn't used: only an error thrown there keeps the project from
      // being read.
      if (!memberships.roleOf(roomId, userId)) return undefined;
      memberships.check(roomId, userId, 'editor');
      return projects.read(roomId).project;
    },
    /** Before the user's account ends, and with it the projects that the user owns. */
    async leaveCopies(userId: string) {
      // Read once, so that both loops go through the same projects, whatever archiving changes in
      // between.
      const owned = cards.ownedBy(userId);
      for (const roomId of owned) await endSharing(roomId, userId);
      // Histories go only after sharing has ended for all of the projects. If one of them fails
      // above, the error leaves this method before any history is forgotten.
      for (const roomId of owned) await forgetHistory(roomId);
    },
    end: sockets.end,
  };
}
