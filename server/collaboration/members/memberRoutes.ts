/*
 * Joining by an invitation goes through forUsers, since whoever comes with a token has no role in
 * the room yet; the other routes go through forMembers with the least role they ask for. Roles are
 * written by Memberships, and the open sockets are told afterwards. An invitation is stored with
 * only the hash of its token, and the token itself is in the answer that creates it.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { CollaborationRoom, RoomRole } from '#collaboration/session';
import { hashSecret, newSecret, secretText } from '../../accounts/secrets';
import { Refusal } from '../../answers/Refusal';
import { forUsers } from '../../answers/Route';
import type { Database } from '../../database/openDatabase';
import type { RoomSockets } from '../live/roomSockets';
import type { ForMembers } from './forMembers';
import type { LeaveCopies } from './leaveCopies';
import type { Memberships } from './memberships';

type GuestRole = Exclude<RoomRole, 'owner'>;

interface Invite {
  id: string;
  role: GuestRole;
  expiresAt: number;
  isRevoked: 0 | 1;
}

const inviteLifetimeMs = 7 * 24 * 60 * 60 * 1000;
/**
 * Counts the open invitations of one room. The refusal below names the number in its text, so the
 * two change together.
 */
const mostInvites = 50;

/** Who takes part in a shared project, and the links that bring others in. */
export function memberRoutes(
  forMembers: ForMembers,
  database: Database,
  memberships: Memberships,
  sockets: RoomSockets,
  roomFor: (roomId: string, userId: string) => CollaborationRoom,
  leaveCopies: LeaveCopies,
) {
  const addInvite = database.prepare(
    'INSERT INTO roomInvites (id, roomId, role, tokenHash, createdAt, expiresAt) VALUES (?, ?, ?, ?, ?, ?)',
  );
  const listInvites = database.prepare<[string, number], Invite>(
    'SELECT id, role, expiresAt, isRevoked FROM roomInvites WHERE roomId = ? AND expiresAt > ? ORDER BY rowid DESC',
  );
  // Clears all rooms, not just the one where somebody is inviting.
  const dropExpired = database.prepare('DELETE FROM roomInvites WHERE expiresAt <= ?');
  const revoke = database.prepare('UPDATE roomInvites SET isRevoked = 1 WHERE roomId = ? AND id = ?');
  // An unknown, expired or revoked token and an archived room all give no row, and so the same
  // 404.
  const findInvite = database.prepare<[string, number], { roomId: string; role: GuestRole }>(`
    SELECT roomId, role FROM roomInvites JOIN rooms ON rooms.id = roomId
    WHERE tokenHash = ? AND expiresAt > ? AND isRevoked = 0 AND isArchived = 0`);

  const openInvites = (roomId: string) => listInvites.all(roomId, Date.now()).filter(({ isRevoked }) => !isRevoked);

  function change(roomId: string): void {
    sockets.checkAccess();
    sockets.tellChange(roomId);
  }

  return [
    forUsers('POST /api/collaboration/join', { body: z.object({ token: secretText }) }, ({ user, body }) => {
      const invite = findInvite.get(hashSecret(body.token), Date.now());
      if (!invite) throw new Refusal(404, 'Приглашение больше не действует. Попросите новое.');
      const { roomId, role } = invite;
      // Nothing here uses up the invitation, so one link can bring several people. An editor who
      // opens a link for viewers stays an editor.
      memberships.join(roomId, user.id, role);
      sockets.tellChange(roomId);
      return { room: roomFor(roomId, user.id) };
    }),

    forMembers('viewer', 'GET /members', {}, ({ roomId }) => ({
      members: memberships.list(roomId),
      archived: memberships.isArchived(roomId),
    })),
    forMembers('owner', 'PUT /members/:userId', { body: guestRole }, ({ roomId, userId, body }) => {
      // Throws when the user is the owner or no longer a member, and then no socket hears of a
      // change.
      memberships.setRole(roomId, userId, body.role);
      change(roomId);
    }),
    forMembers('owner', 'DELETE /members/:userId', {}, async ({ roomId, userId }) => {
      // A function, because leaveCopies asks again before each try and inside its transaction, and
      // the answer may change meanwhile.
      const receivers = () =>
        memberships.roleOf(roomId, userId) && memberships.hasWorked(roomId, userId) ? [userId] : [];
      await leaveCopies(roomId, receivers, () => memberships.remove(roomId, userId));
      change(roomId);
    }),

    forMembers('owner', 'GET /invites', {}, ({ roomId }) => ({ invites: openInvites(roomId).map(inviteOf) })),
    forMembers('owner', 'POST /invites', { body: guestRole }, ({ roomId, body: { role } }) => {
      dropExpired.run(Date.now());
      if (openInvites(roomId).length >= mostInvites)
        throw new Refusal(400, 'В проекте может быть до 50 приглашений. Отзовите ненужные.');
      // One reading of the clock serves both times, so they lie exactly seven days apart.
      const [id, token, now] = [randomUUID(), newSecret(), Date.now()];
      const expiresAt = now + inviteLifetimeMs;
      addInvite.run(id, roomId, role, hashSecret(token), now, expiresAt);
      return { ...inviteOf({ id, role, expiresAt, isRevoked: 0 }), token };
    }),
    forMembers('owner', 'DELETE /invites/:id', {}, ({ roomId, id }) => {
      // The row stays, marked as revoked, until it expires and a later new invitation clears it.
      revoke.run(roomId, id);
    }),
  ];
}

const inviteOf = ({ id, role, expiresAt, isRevoked }: Invite) => ({
  id,
  role,
  expiresAt: new Date(expiresAt).toISOString(),
  revoked: isRevoked === 1,
});

/**
 * Without 'owner', so no request can make a second one.
 */
const guestRole = z.object({ role: z.enum(['editor', 'viewer']) });
