import type { Database } from '../database/openDatabase';

/** How many rows of an account each table has that remembers what its projects and designs were, also deleted ones, and which rows stay in any case. */
const memories = {
  projectVersions: [100_000, 'version = (SELECT version FROM projects WHERE userId = @userId AND id = memory.id)'],
  lostVersions: [20_000, 'false'],
  designStates: [20_000, 'version = (SELECT version FROM designs WHERE userId = @userId AND id = memory.id)'],
  knownDesigns: [20_000, 'id IN (SELECT id FROM designs WHERE userId = @userId)'],
} as const satisfies Record<string, [number, string]>;

/** Forgets what the account had longest ago, where it is too much: devices say themselves what they had, and can say anything. Called with each save. */
export function createForgetting(database: Database, ...tables: (keyof typeof memories)[]): (userId: string) => void {
  const steps = tables.map((table) => {
    const [most, stays] = memories[table];
    return database.prepare<[object]>(`
      DELETE FROM ${table} AS memory WHERE userId = @userId AND NOT coalesce(${stays}, false) AND notedAt <
        (SELECT notedAt FROM ${table} WHERE userId = @userId ORDER BY notedAt DESC LIMIT 1 OFFSET ${most})`);
  });
  const saves = new Map<string, number>();
  return (userId) => {
    const count = (saves.get(userId) ?? 0) + 1;
    saves.set(userId, count % betweenLooks);
    if (count === betweenLooks) for (const step of steps) step.run({ userId });
  };
}

/** Counting the rows takes longer than a save. */
const betweenLooks = 20;
