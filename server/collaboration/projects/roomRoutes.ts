/*
 * Builds the HTTP routes through which users list, make, join, leave, archive and delete shared
 * projects. Routes without a room go through `forUsers`; those about one room go through
 * `forMembers`, which names the role and hands over `roomId`. The handlers keep no state: they
 * check first, then change the stored data, and turn to the sockets last.
 */
import { z } from 'zod';
import { giveBackDisk } from '../../answers/currentVisit';
import { forUsers } from '../../answers/Route';
import type { RoomSockets } from '../live/roomSockets';
import type { Tickets } from '../live/tickets';
import type { ForMembers } from '../members/forMembers';
import type { Memberships } from '../members/memberships';
import { checkedProject } from './checkedProject';
import type { RoomCards } from './roomCards';
import type { SharedProjects } from './sharedProjects';
import type { SharedSpace } from './sharedSpace';

interface RoomServices {
  memberships: Memberships;
  projects: SharedProjects;
  cards: RoomCards;
  tickets: Tickets;
  sockets: RoomSockets;
  space: SharedSpace;
  /** Archives a project, of which everybody but its owner keeps a copy. */
  endSharing(roomId: string, ownerId: string): Promise<void>;
}

/** Shared projects: making, opening and leaving them. */
export function roomRoutes(
  forMembers: ForMembers,
  { memberships, projects, cards, tickets, sockets, space, endSharing }: RoomServices,
) {
  return [
    forUsers('GET /api/collaboration/projects', {}, ({ user }) => ({ projects: cards.list(user.id) })),
    forUsers('POST /api/collaboration/projects', { body: newRoom, isLarge: true }, ({ user, body }) => {
      // Comes first, so that a user with 200 unarchived projects of their own is refused before
      // anything is normalised or written.
      cards.checkCount(user.id);
      const roomId = projects.create(user.id, checkedProject(body.project));
      return { room: cards.roomFor(roomId, user.id) };
    }),
    forUsers('POST /api/collaboration/ticket', { body: ticketRequest }, ({ user, visitor, body: { projectId } }) => {
      // The id comes from the body, not through `forMembers`, so membership has to be checked here
      // before a ticket is issued.
      memberships.check(projectId, user.id, 'viewer');
      const ticket = tickets.issue({ roomId: projectId, userId: user.id, sessionId: visitor.sessionId });
      return { ticket, userId: user.id, socketPath: '/api/collaboration/socket' };
    }),

    forMembers('viewer', 'GET', {}, ({ user, roomId }) => ({ room: cards.roomFor(roomId, user.id) })),
    forMembers('viewer', 'POST /leave', {}, ({ user, roomId }) => {
      memberships.leave(roomId, user.id);
      sockets.checkAccess(user.id);
      sockets.tellChange(roomId);
    }),
    forMembers('viewer', 'DELETE /archive', {}, async ({ user, roomId }) => {
      // Measured before the deletion, because a room without its row measures 0. If the deletion
      // throws, nothing is given back.
      const bytes = space.sizeOf(roomId);
      await memberships.deleteArchived(roomId, user.id);
      giveBackDisk(user.id, bytes);
      sockets.checkAccess(user.id);
    }),
    forMembers('owner', 'POST /archive', {}, async ({ user, roomId }) => {
      // May drop regular checkpoints to make room. With 1.5 GiB archived, a project of 0.6 GiB
      // exceeds the 2 GiB and is refused before sharing ends.
      space.checkArchive(roomId);
      await endSharing(roomId, user.id);
      sockets.checkAccess();
      sockets.tellChange(roomId);
    }),
  ];
}

/**
 * Leaves the project's shape open; `checkedProject` judges it.
 */
const newRoom = z.object({ project: z.unknown() });

const ticketRequest = z.object({ projectId: z.string() });
