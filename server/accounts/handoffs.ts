import type { Database } from '../database/openDatabase';
import { hashSecret, newSecret } from './secrets';

/** A sign-in that an app began and a page in the system's browser finishes. */
interface Handoff {
  id: string;
  challenge: string;
  userId: string | null;
  isCancelled: 0 | 1;
}

export interface Handoffs {
  start(challenge: string): { id: string; expiresAt: number; serverTime: number };
  /** What became of it, for the app alone: its verifier must fit the challenge that it began with. */
  state(id: string, verifier: string): 'unknown' | 'open' | 'cancelled' | { userId: string };
  /** The app has its session: the hand-off can't be used again. */
  finish(id: string, verifier: string): void;
  /** Whether the page may still complete it. */
  isOpen(id: string): boolean;
  /** Returns whether it was still open. */
  complete(id: string, userId: string): boolean;
  cancel(id: string): void;
}

const lifetimeMs = 10 * 60 * 1000;

export function createHandoffs(database: Database): Handoffs {
  const dropExpired = database.prepare('DELETE FROM handoffs WHERE expiresAt <= ?');
  const add = database.prepare('INSERT INTO handoffs (id, challenge, expiresAt) VALUES (?, ?, ?)');
  const find = database.prepare<[string, number], Handoff>('SELECT * FROM handoffs WHERE id = ? AND expiresAt > ?');
  const remove = database.prepare('DELETE FROM handoffs WHERE id = ?');
  const stillOpen = 'id = ? AND expiresAt > ? AND userId IS NULL AND isCancelled = 0';
  const findOpen = database.prepare(`SELECT id FROM handoffs WHERE ${stillOpen}`);
  const setUser = database.prepare(`UPDATE handoffs SET userId = ? WHERE ${stillOpen}`);
  const setCancelled = database.prepare(`UPDATE handoffs SET isCancelled = 1 WHERE ${stillOpen}`);

  function findForApp(id: string, verifier: string): Handoff | undefined {
    const handoff = find.get(id, Date.now());
    return handoff?.challenge === hashSecret(verifier) ? handoff : undefined;
  }

  return {
    start(challenge) {
      const serverTime = Date.now();
      const handoff = { id: newSecret(), expiresAt: serverTime + lifetimeMs, serverTime };
      dropExpired.run(serverTime);
      add.run(handoff.id, challenge, handoff.expiresAt);
      return handoff;
    },
    state(id, verifier) {
      const handoff = findForApp(id, verifier);
      if (!handoff) return 'unknown';
      if (handoff.isCancelled) return 'cancelled';
      return handoff.userId ? { userId: handoff.userId } : 'open';
    },
    finish(id, verifier) {
      if (findForApp(id, verifier)) remove.run(id);
    },
    isOpen: (id) => findOpen.get(id, Date.now()) !== undefined,
    complete: (id, userId) => setUser.run(userId, id, Date.now()).changes === 1,
    cancel: (id) => void setCancelled.run(id, Date.now()),
  };
}
