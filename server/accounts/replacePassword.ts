import { randomInt } from 'node:crypto';
import type { Database } from '../database/openDatabase';
import { plainEmail } from './emailAccounts';
import { hashPassword } from './passwords';

/** Gives an account whose password was forgotten a new one, and ends all its sessions: whoever had the old one is out. Returns what to tell the user. */
export async function replacePassword(database: Database, email = ''): Promise<string> {
  if (!email) throw new Error('Say whose password: password EMAIL');
  const userId = database
    .prepare<[string], string>('SELECT id FROM users WHERE email = ?')
    .pluck()
    .get(plainEmail(email));
  if (!userId) throw new Error(`Nobody has the address ${email}.`);
  const password = Array.from({ length: 4 }, () => Array.from({ length: 4 }, pickLetter).join('')).join('-');
  const hash = await hashPassword(password);
  database
    .transaction(() => {
      database.prepare('UPDATE users SET password = ? WHERE id = ?').run(hash, userId);
      database.prepare('DELETE FROM sessions WHERE userId = ?').run(userId);
      database.prepare('DELETE FROM handoffs WHERE userId = ?').run(userId); // an app could still begin a session by one
    })
    .immediate();
  return `The new password is ${password}\nThe account is signed out everywhere.`;
}

const pickLetter = () => letters[randomInt(letters.length)];

/** The letters and digits that look like no other one. */
const letters = 'abcdefghjkmnpqrstuvwxyz23456789';
