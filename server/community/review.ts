import type { Database } from '../database/openDatabase';
import type { PublicationKind, PublicationStatus } from './Publication';

/**
 * What the person who runs the studio can say about publications after `npm start --`:
 * "review" lists what waits or was reported, "approve ID" shows a publication to everybody, "reject ID" hides it.
 */
export function review(database: Database, [command, id]: string[]): string {
  if (command === 'review') return listForReview(database);
  const status = decisions[command];
  if (!status || !id) return 'Say "review", "approve ID" or "reject ID".';
  const decide = database.prepare('UPDATE publications SET status = ? WHERE id = ?');
  if (!decide.run(status, id).changes) return `There is no publication ${id}.`;
  database.prepare('DELETE FROM reports WHERE publicationId = ?').run(id);
  return `The publication is ${status}.`;
}

const decisions: Partial<Record<string, PublicationStatus>> = { approve: 'approved', reject: 'rejected' };

interface Row {
  id: string;
  kind: PublicationKind;
  title: string;
  status: PublicationStatus;
  reasons: string | null;
}

function listForReview(database: Database): string {
  const rows = database
    .prepare<[], Row>(`
      SELECT id, kind, title, status, group_concat(reason, ', ') AS reasons
      FROM publications LEFT JOIN reports ON publicationId = id
      GROUP BY id HAVING status = 'pending' OR reasons IS NOT NULL ORDER BY number`)
    .all();
  if (!rows.length) return 'Nothing waits for review.';
  return rows
    .map(
      ({ id, kind, title, status, reasons }) =>
        `${id}  ${kind}, ${status}${reasons ? `, reported: ${reasons}` : ''}  ${title}`,
    )
    .join('\n');
}
