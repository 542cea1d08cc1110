import type { Sessions } from '../accounts/sessions';
import { forSockets } from '../answers/Route';
import type { BlockedAuthors } from '../community/blockedAuthors';
import type { Database } from '../database/openDatabase';
import { discussionRoutes } from './discussion/discussionRoutes';
import { createRoomSockets } from './live/roomSockets';
import { createTickets } from './live/tickets';
import { createForMembers } from './members/forMembers';
import { memberRoutes } from './members/memberRoutes';
import { createMemberships } from './members/memberships';
import { pictureRoutes } from './pictures/pictureRoutes';
import { createPictureStore } from './pictures/pictureStore';
import { createCheckSpace } from './projects/checkSpace';
import { createRoomCards } from './projects/roomCards';
import { roomRoutes } from './projects/roomRoutes';
import { createSharedProjects } from './projects/sharedProjects';
import { createChangeProject } from './versions/changeProject';
import { checkpointRoutes } from './versions/checkpointRoutes';
import { historyRoutes } from './versions/historyRoutes';
import { variantRoutes } from './versions/variantRoutes';

/** Shared projects: their requests, and the socket of everybody who has one open. */
export function createCollaboration(database: Database, sessions: Sessions, blockedAuthors: BlockedAuthors) {
  const memberships = createMemberships(database);
  const checkSpace = createCheckSpace(database);
  const pictures = createPictureStore(database, checkSpace);
  const projects = createSharedProjects(database, pictures);
  const cards = createRoomCards(database, memberships, projects);
  const tickets = createTickets();
  const { roomFor } = cards;
  const sockets = createRoomSockets({ sessions, memberships, projects, tickets, roomFor });
  const forMembers = createForMembers(memberships);
  const versions = { projects, pictures, sockets, checkSpace, changeProject: createChangeProject(projects, sockets) };

  return {
    routes: [
      forSockets('/api/collaboration/socket', sockets.connect),
      ...roomRoutes(forMembers, { memberships, projects, cards, tickets, sockets }),
      ...memberRoutes(forMembers, database, memberships, sockets, roomFor),
      ...pictureRoutes(forMembers, database, pictures),
      ...discussionRoutes(forMembers, database, blockedAuthors, sockets),
      ...historyRoutes(forMembers, database),
      ...checkpointRoutes(forMembers, database, versions),
      ...variantRoutes(forMembers, database, versions),
    ],
    /** A shared project as it is now, for those who may publish it: its observers may not. */
    projectFor(userId: string, roomId: string) {
      if (!memberships.roleOf(roomId, userId)) return undefined;
      memberships.check(roomId, userId, 'editor');
      return projects.read(roomId).project;
    },
    end: sockets.end,
  };
}
