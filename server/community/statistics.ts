/*
 * Stores who viewed or installed what as rows of the counts table, and works out an author's
 * figures from them when asked. Counting relies on the table refusing a second row for the same
 * publication, action and visitor. No sums are kept, so a withdrawal lowers the figures at the
 * next read.
 */
import type { Database } from '../database/openDatabase';
import type { Publication, PublicationKind, PublicationStatus } from './Publication';

export interface Statistics {
  /**
   * Counts a device by its anonymous token, or a user where no device is named, and each only once.
   * Authors don't count on their own publications. Returns whether it counted.
   */
  count(publication: Publication, action: CountedAction, userId: string, deviceToken?: string): boolean;
  /** Forgets everything that the device or the user was counted for. */
  withdraw(userId: string, deviceToken?: string): void;
  ofAuthor(userId: string): AuthorStatistics;
}

export type CountedAction = 'view' | 'install';

interface AuthorStatistics {
  totals: Figures & { publications: number };
  items: (Figures & { id: string; kind: PublicationKind; title: string; status: PublicationStatus })[];
  /** An ISO date. */
  measurementStartedAt: string;
}

interface Figures {
  views: number;
  installs: number;
  saves: number;
}

export function createStatistics(database: Database): Statistics {
  const add = database.prepare(
    'INSERT OR IGNORE INTO counts (publicationId, action, visitor, userId) VALUES (?, ?, ?, ?)',
  );
  // Either match is enough: what a signed-in user was counted for with a device token goes by the
  // token or by the user.
  const forget = database.prepare('DELETE FROM counts WHERE visitor = ? OR userId = ?');
  // Saves by the author are sifted out here, views and installs already when they are counted.
  const listItems = database.prepare<[string], AuthorStatistics['items'][number]>(`
    SELECT id, kind, title, status,
      (SELECT count(*) FROM counts WHERE publicationId = id AND action = 'view') AS views,
      (SELECT count(*) FROM counts WHERE publicationId = id AND action = 'install') AS installs,
      (SELECT count(*) FROM saves WHERE publicationId = id AND userId <> authorId) AS saves
    FROM publications WHERE authorId = ? ORDER BY number DESC`);
  const readStart = database.prepare<[string], string>('SELECT createdAt FROM users WHERE id = ?').pluck();

  return {
    // The token wins over the user, so two users of one device count once. Guests are stored with
    // a null userId, which equals nothing in SQL, so no withdrawal reaches their rows through it.
    count: (publication, action, userId, deviceToken) =>
      publication.author.id !== userId &&
      add.run(publication.id, action, deviceToken ?? `user ${userId}`, userId || null).changes === 1,
    withdraw: (userId, deviceToken = '') => void forget.run(deviceToken, userId),
    ofAuthor(userId) {
      const items = listItems.all(userId);
      const sum = (figure: keyof Figures) => items.reduce((total, item) => total + item[figure], 0);
      return {
        totals: { views: sum('views'), installs: sum('installs'), saves: sum('saves'), publications: items.length },
        items,
        measurementStartedAt: readStart.get(userId) ?? '',
      };
    },
  };
}
