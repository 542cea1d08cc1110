import type { Database } from '../database/openDatabase';
import type { PublicationKind, PublicationStatus } from './Publication';

/**
 * What the person who runs the studio can say after `npm start --`: "review" lists publications that wait or were reported,
 * and reported comments of shared projects; "approve ID" shows a publication to everybody, or leaves a comment;
 * "reject ID" hides the one and deletes the other.
 */
export function review(database: Database, [command, id]: string[]): string {
  if (command === 'review') return listForReview(database);
  const status = decisions[command];
  if (!status || !id) return 'Say "review", "approve ID" or "reject ID".';
  const decide = database.prepare('UPDATE publications SET status = ? WHERE id = ?');
  if (!decide.run(status, id).changes) return reviewComment(database, status, id);
  database.prepare('DELETE FROM reports WHERE publicationId = ?').run(id);
  return `The publication is ${status}.`;
}

const decisions: Partial<Record<string, PublicationStatus>> = { approve: 'approved', reject: 'rejected' };

function reviewComment(database: Database, status: PublicationStatus, id: string): string {
  const isRejected = status === 'rejected';
  const decide = database.prepare(
    `UPDATE roomTexts SET isRemoved = max(isRemoved, @isRejected), text = iif(@isRejected, '', text) WHERE id = @id`,
  );
  if (!decide.run({ id, isRejected: Number(isRejected) }).changes) return `There is no publication or comment ${id}.`;
  database.prepare('DELETE FROM textReports WHERE textId = ?').run(id);
  return isRejected ? 'The comment is deleted.' : 'The comment stays.';
}

interface Row {
  id: string;
  kind: PublicationKind | 'comment';
  title: string;
  status: PublicationStatus | null;
  reasons: string | null;
}

function listForReview(database: Database): string {
  const publications = database.prepare<[], Row>(`
    SELECT id, kind, title, status, group_concat(reason, ', ') AS reasons
    FROM publications LEFT JOIN reports ON publicationId = id
    GROUP BY id HAVING status = 'pending' OR reasons IS NOT NULL ORDER BY number`);
  const comments = database.prepare<[], Row>(`
    SELECT id, 'comment' AS kind, text AS title, NULL AS status, group_concat(reason, ', ') AS reasons
    FROM roomTexts JOIN textReports ON textId = id WHERE isRemoved = 0 GROUP BY id ORDER BY roomTexts.rowid`);
  const rows = [...publications.all(), ...comments.all()];
  if (!rows.length) return 'Nothing waits for review.';
  return rows
    .map(({ id, kind, title, status, reasons }) => {
      const facts = [kind, status, reasons && `reported: ${reasons}`].filter(Boolean);
      return `${id}  ${facts.join(', ')}  ${title}`;
    })
    .join('\n');
}
