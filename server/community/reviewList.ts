/*
 * Turns the states that statesOf finds into one block of terminal text each, in the order in which
 * they should be answered. That order is settled before the review files are written, since room
 * for files is given out from the front. Reports about publications no longer in the table, and
 * about comments, have no state or file, so two queries of their own add them at the end.
 */
import { plainText } from '../answers/plainText';
import type { Database } from '../database/openDatabase';
import { type ReviewedState, statesOf } from './reviewedStates';
import { writeReviewFiles } from './reviewFiles';

/** What waits for a decision, which a plugin does until it has an age, or what was rejected before, each with a file that shows it, as lines for a terminal. */
export function listForReview(database: Database, folder: string, isRejected: boolean): string {
  const states = statesOf(
    database,
    isRejected
      ? `status = 'rejected'`
      : `status = 'pending' OR reasons IS NOT NULL OR (status = 'approved' AND hasNoAge)`,
  );
  // What people see and complain about can't wait until all else is answered.
  states.sort((a, b) => Number(isSeenAndReported(b)) - Number(isSeenAndReported(a)));
  // The result runs parallel to the states, so nothing may reorder or filter either between here
  // and the pairing by index below.
  const files = writeReviewFiles(folder, states);
  const lines = states.map((state, k) => stateLines(state, files[k]));
  if (!isRejected) lines.push(...withdrawnLines(database), ...commentLines(database));
  if (lines.length) return lines.join('\n\n');
  return isRejected ? 'Nothing was rejected.' : 'Nothing waits for review.';
}

/**
 * A correction never counts: statesOf gives it null reasons, as reports concern the published
 * state.
 */
const isSeenAndReported = ({ status, reasons }: ReviewedState) => status === 'approved' && reasons !== null;

/**
 * An undefined path, which means that no file was written, falls back to the notice through the
 * default value.
 */
function stateLines(state: ReviewedState, file = laterFile): string {
  const { id, name, kind, isCorrection, status, hasNoAge, reasons, title, description, bio, telegramChannel } = state;
  const facts = [
    kind,
    isCorrection && 'correction',
    status,
    hasNoAge && 'no age yet',
    reasons && `reported: ${reasons}`,
  ].filter(Boolean);
  const profile = [bio, telegramChannel && `t.me/${telegramChannel}`].filter(Boolean).join(', ');
  const texts = [title, byLine(state), description, profile && `profile: ${profile}`].filter(Boolean).map(plainText);
  // The first line starts with the two words that "approve ID STATE" takes.
  return [`${id} ${name}  ${facts.join(', ')}`, ...texts, file].join('\n  ');
}

/** Only its end names the account: a display name could be somebody else's. */
function byLine({ displayName, username, authorId }: AccountName): string {
  return `by ${[displayName, `@${username ?? authorId}`].filter(Boolean).join(', ')}`;
}

const laterFile = 'Its file has no room yet. Once there is some, or those above are answered, say "review" again.';

function withdrawnLines(database: Database): string[] {
  const reports = database.prepare<[], { id: string; title: string; reasons: string }>(`
    SELECT publicationId AS id, title, group_concat(reason, ', ') AS reasons FROM reports
    WHERE publicationId NOT IN (SELECT id FROM publications) GROUP BY publicationId`);
  return reports.all().map(({ id, title, reasons }) => `${id}  withdrawn, reported: ${reasons}\n  ${plainText(title)}`);
}

function commentLines(database: Database): string[] {
  // The inner join keeps only comments with open reports, and grouping makes several reports of
  // one comment a single entry.
  const comments = database.prepare<[], ReportedComment>(`
    SELECT roomTexts.id, text, authorId, displayName, username, group_concat(reason, ', ') AS reasons
    FROM roomTexts JOIN textReports ON textId = roomTexts.id JOIN users ON users.id = authorId
    WHERE isRemoved = 0 GROUP BY roomTexts.id ORDER BY roomTexts.rowid`);
  return comments
    .all()
    .map(({ id, text, reasons, ...author }) =>
      [`${id}  comment, reported: ${reasons}`, ...[text, byLine(author)].map(plainText)].join('\n  '),
    );
}

type AccountName = Pick<ReviewedState, 'authorId' | 'displayName' | 'username'>;

interface ReportedComment extends AccountName {
  id: string;
  text: string;
  reasons: string;
}
