import type { Database } from '../database/openDatabase';
import { atOnce } from './atOnce';
import { createRenewal, isOlder } from './createRenewal';
import type { PublicationKind, PublicationStatus } from './Publication';
import { stateName } from './stateName';

/** One state of a publication, as its author handed it in. */
export interface ReviewedState {
  /** Names the publication, which may have an approved state and a correction of it. */
  id: string;
  /** As `stateName` makes it. */
  name: string;
  isCorrection: 0 | 1;
  kind: PublicationKind;
  status: PublicationStatus;
  title: string;
  description: string;
  authorId: string;
  displayName: string;
  username: string | null;
  /** What the author's profile says. */
  bio: string;
  telegramChannel: string;
  /** A plugin that stays for adults until somebody says for whom it is. */
  hasNoAge: 0 | 1;
  /** Why it was reported, or null. */
  reasons: string | null;
  /** The project or package, packed. */
  content: Buffer;
}

/** The states that fit an SQL condition, the oldest publication first. */
export function statesOf(database: Database, condition: string, ...values: string[]): ReviewedState[] {
  const states = database.prepare<string[], Omit<ReviewedState, 'name'> & { isOlder: 0 | 1 }>(`
    WITH states AS (
      SELECT id, number, 0 AS isCorrection, kind, status, title, description, authorId, content, details,
        (SELECT group_concat(reason, ', ') FROM reports WHERE publicationId = id) AS reasons
      FROM publications
      UNION ALL
      SELECT id, number, 1, kind, corrections.status, corrections.title, corrections.description, authorId,
        corrections.content, corrections.details, NULL
      FROM corrections JOIN publications ON id = publicationId
    )
    SELECT id, number, isCorrection, kind, status, title, description, authorId, content, reasons, displayName, username,
      bio, telegramChannel, ${isOlder},
      kind = 'extension' AND NOT coalesce(json_extract(details, '$.agePolicy.classified'), 0) AS hasNoAge
    FROM states JOIN (SELECT id AS userId, displayName, username, bio, telegramChannel FROM users) ON userId = authorId
    WHERE ${condition} ORDER BY number, isCorrection`);
  // Their names would change while the owner looks at them.
  const found = atOnce(createRenewal(database).renewed(() => states.all(...values)));
  return found.map((state) => ({ ...state, name: stateName(state) }));
}
