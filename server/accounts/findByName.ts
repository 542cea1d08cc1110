import type { Database } from '../database/openDatabase';

/** The id of the account that the owner's lists call "@NAME". Whoever has no name of their own goes by the id. */
export function findByName(database: Database, name: string): string | undefined {
  const userId = database
    .prepare<[object], string>('SELECT id FROM users WHERE @name IN (id, username)')
    .pluck()
    .get({ name: name.replace(/^@/, '') });
  if (!userId && name.startsWith('@')) throw new Error(`Nobody has the name ${name}.`);
  return userId;
}
