/*
 * Lets signed-in users read and change their own profile, and everyone look up an author by id.
 * Both statements are prepared once, when the routes are made, and serve every request after that.
 */
import { z } from 'zod';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers } from '../answers/Route';
import { typedText } from '../answers/typedText';
import type { Database } from '../database/openDatabase';
import { displayName } from './displayName';
import { type User, userColumns } from './User';

/** What authors say about themselves, and where others read it. */
export function profileRoutes(database: Database) {
  const findUser = database.prepare<[string], User>(`SELECT ${userColumns} FROM users WHERE id = ?`);
  const update = database.prepare('UPDATE users SET displayName = ?, bio = ?, telegramChannel = ? WHERE id = ?');

  return [
    forUsers('GET /api/profile', {}, ({ user }) => ({ profile: profileOf(user) })),
    forUsers('PUT /api/profile', { body: profileSchema }, ({ user, body: profile }) => {
      // The id comes from the session and not from the request, so users can change only their own
      // row.
      update.run(profile.displayName, profile.bio, profile.telegramChannel, user.id);
      // `user` was read before the update, so the new fields are laid over it.
      return { user: { ...user, ...profile }, profile };
    }),
    forEveryone('GET /api/creators/:id', {}, ({ id }) => {
      const user = findUser.get(id);
      if (!user) throw new Refusal(404, 'Автор не найден.');
      return { user };
    }),
  ];
}

function profileOf({ displayName, bio, telegramChannel }: User) {
  return { displayName, bio, telegramChannel };
}

/** A Telegram name as the studio stores it. */
export const telegramName = z.string().regex(/^[a-z][a-z\d_]{0,31}$/);

/**
 * The limit of 240 counts what `typedText` gives out. An empty channel needs its own case, as
 * `telegramName` asks for at least one letter.
 */
const profileSchema = z.object({
  displayName,
  bio: typedText.pipe(z.string().max(240, 'Описание может быть не длиннее 240 символов.')),
  telegramChannel: telegramName.or(z.literal('')),
});
