import type { RoomRole } from '#collaboration/session';
import type { Author } from '../../accounts/User';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { ForgetHistory } from './forgetHistory';

export interface Memberships {
  /** What the user may do in the room now; nothing for strangers. Once it is archived, its owner may look at it, and nobody else. */
  roleOf(roomId: string, userId: string): RoomRole | undefined;
  /** Refuses whoever has less than this role. */
  check(roomId: string, userId: string, least: RoomRole): RoomRole;
  /** In the order in which they came. */
  list(roomId: string): { user: Author; role: RoomRole }[];
  isArchived(roomId: string): boolean;
  /** Whether the user still took part when the owner archived the project. */
  lostByArchiving(roomId: string, userId: string): boolean;
  /** Whoever is a member already keeps their role. */
  join(roomId: string, userId: string, role: RoomRole): void;
  /** Ends the open invitations for editors, too, where somebody shall only look on from now on: with one they would edit again. */
  setRole(roomId: string, userId: string, role: RoomRole): void;
  /** Whether the user has ever changed the project, or kept something in it. */
  hasWorked(roomId: string, userId: string): boolean;
  /** Ends the open invitations, too: whoever is removed may know one, and could come back with another account. */
  remove(roomId: string, userId: string): void;
  leave(roomId: string, userId: string): void;
  /** Deletes an archived project for good, with all that belongs to it. */
  deleteArchived(roomId: string, ownerId: string): Promise<void>;
}

const roleNow = `iif(isArchived AND role = 'owner', 'viewer', role)`;

const rolesByPower: readonly RoomRole[] = ['viewer', 'editor', 'owner'];

const mostMembers = 100;

/** Who takes part in which shared project. Every request and every message asks here anew. */
export function createMemberships(database: Database, forgetHistory: ForgetHistory): Memberships {
  const findRole = database
    .prepare<[string, string], RoomRole>(`
      SELECT ${roleNow} FROM roomMembers JOIN rooms ON rooms.id = roomId
      WHERE roomId = ? AND userId = ? AND removedAt IS NULL AND (isArchived = 0 OR role = 'owner')`)
    .pluck();
  const list = database.prepare<[string], Author & { role: RoomRole }>(`
    SELECT users.id, displayName, username, avatarUrl, ${roleNow} AS role
    FROM roomMembers JOIN users ON users.id = userId JOIN rooms ON rooms.id = roomId
    WHERE roomId = ? AND removedAt IS NULL ORDER BY roomMembers.rowid`);
  const isArchived = database.prepare<[string], 0 | 1>('SELECT isArchived FROM rooms WHERE id = ?').pluck();
  const find = database.prepare<[string, string], { removedAt: number | null }>(
    'SELECT removedAt FROM roomMembers WHERE roomId = ? AND userId = ?',
  );
  const write = database.prepare('REPLACE INTO roomMembers (roomId, userId, role) VALUES (?, ?, ?)');
  const findWork = ['roomOperations', 'roomCheckpoints', 'roomVariants'].map((table) =>
    database.prepare(`SELECT 1 FROM ${table} WHERE roomId = ? AND authorId = ? LIMIT 1`),
  );
  const setRole = database.prepare(
    `UPDATE roomMembers SET role = ? WHERE roomId = ? AND userId = ? AND role <> 'owner' AND removedAt IS NULL`,
  );
  const remove = database.prepare(
    `UPDATE roomMembers SET removedAt = ? WHERE roomId = ? AND userId = ? AND role <> 'owner'`,
  );
  const endInvites = database.prepare('UPDATE roomInvites SET isRevoked = 1 WHERE roomId = ?');
  const endEditorInvites = database.prepare(
    `UPDATE roomInvites SET isRevoked = 1 WHERE roomId = ? AND role = 'editor'`,
  );
  const forget = database.prepare(`DELETE FROM roomMembers WHERE roomId = ? AND userId = ? AND role <> 'owner'`);
  const deleteArchived = database.prepare('DELETE FROM rooms WHERE id = ? AND ownerId = ? AND isArchived = 1');

  const roleOf: Memberships['roleOf'] = (roomId, userId) => findRole.get(roomId, userId);
  const lostByArchiving: Memberships['lostByArchiving'] = (roomId, userId) =>
    isArchived.get(roomId) === 1 && find.get(roomId, userId)?.removedAt === null && !roleOf(roomId, userId);

  return {
    roleOf,
    lostByArchiving,
    check(roomId, userId, least) {
      const role = roleOf(roomId, userId);
      if (!role && lostByArchiving(roomId, userId))
        throw new Refusal(403, 'Владелец архивировал этот проект. Его копия — среди ваших проектов.');
      if (!role) throw new Refusal(403, 'Этот совместный проект вам недоступен.');
      if (rolesByPower.indexOf(role) < rolesByPower.indexOf(least))
        throw new Refusal(403, 'Для этого действия не хватает прав. Попросите владельца проекта.');
      return role;
    },
    list: (roomId) => list.all(roomId).map(({ role, ...user }) => ({ user, role })),
    isArchived: (roomId) => isArchived.get(roomId) === 1,
    join(roomId, userId, role) {
      if (find.get(roomId, userId)?.removedAt === null) return;
      if (list.all(roomId).length >= mostMembers)
        throw new Refusal(400, 'В совместном проекте может быть до 100 участников.');
      write.run(roomId, userId, role);
    },
    setRole: database.transaction<Memberships['setRole']>((roomId, userId, role) => {
      if (!setRole.run(role, roomId, userId).changes) throw new Refusal(404, 'Участник не найден. Обновите список.');
      if (role === 'viewer') endEditorInvites.run(roomId);
    }).immediate,
    hasWorked: (roomId, userId) => findWork.some((find) => find.get(roomId, userId) !== undefined),
    remove: database.transaction<Memberships['remove']>((roomId, userId) => {
      if (!remove.run(Date.now(), roomId, userId).changes)
        throw new Refusal(404, 'Участник не найден. Обновите список.');
      endInvites.run(roomId);
    }).immediate,
    leave(roomId, userId) {
      if (roleOf(roomId, userId) === 'owner')
        throw new Refusal(400, 'Владелец не может покинуть проект. Архивируйте его.');
      // Pages of an earlier version ask like this for the end of an archived project, and for some it isn't one yet.
      if (!forget.run(roomId, userId).changes)
        throw new Refusal(400, 'Проект в архиве. Обновите страницу, если хотите удалить его.');
    },
    async deleteArchived(roomId, ownerId) {
      // Of an archived project only its owner still has a role.
      if (isArchived.get(roomId) && roleOf(roomId, ownerId)) await forgetHistory(roomId);
      if (!deleteArchived.run(roomId, ownerId).changes)
        throw new Refusal(400, 'Удалить можно только свой проект из архива.');
    },
  };
}
