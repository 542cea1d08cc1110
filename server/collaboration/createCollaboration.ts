import type { Sessions } from '../accounts/sessions';
import { forSockets, type Route, type SocketRoute } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { createRoomSockets } from './live/roomSockets';
import { createTickets } from './live/tickets';
import { createForMembers } from './members/forMembers';
import { memberRoutes } from './members/memberRoutes';
import { createMemberships } from './members/memberships';
import { pictureRoutes } from './pictures/pictureRoutes';
import { createPictureStore } from './pictures/pictureStore';
import { createRoomCards } from './projects/roomCards';
import { roomRoutes } from './projects/roomRoutes';
import { createSharedProjects } from './projects/sharedProjects';

/** Shared projects: their requests, and the socket of everybody who has one open. */
export function createCollaboration(
  database: Database,
  sessions: Sessions,
): { routes: (Route | SocketRoute)[]; end(): void } {
  const memberships = createMemberships(database);
  const pictures = createPictureStore(database);
  const projects = createSharedProjects(database, pictures);
  const cards = createRoomCards(database, memberships, projects);
  const tickets = createTickets();
  const { roomFor } = cards;
  const sockets = createRoomSockets({ sessions, memberships, projects, tickets, roomFor });
  const forMembers = createForMembers(memberships);

  return {
    routes: [
      forSockets('/api/collaboration/socket', sockets.connect),
      ...roomRoutes(forMembers, { memberships, projects, cards, tickets, sockets }),
      ...memberRoutes(forMembers, database, memberships, sockets, roomFor),
      ...pictureRoutes(forMembers, database, pictures),
    ],
    end: sockets.end,
  };
}
