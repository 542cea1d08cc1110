import { ageGroups } from '#extensions/plugins';
import { findByName } from '../accounts/findByName';
import type { Database } from '../database/openDatabase';
import type { PublicationStatus } from './Publication';
import { type ReviewedState, statesOf } from './reviewedStates';
import { listForReview } from './reviewList';

/**
 * What the person who runs the studio can say after `npm start --`. "review" lists publications that wait or were reported, plugins
 * without an age, and reported comments of shared projects; "rejected" lists what was hidden. "approve ID STATE" shows that very state of a publication to
 * everybody, and with an age behind it a plugin to people from that age on. "reject ID" hides the publication and "reject ID STATE" one
 * state of it; "reject @NAME" hides all that an author has published, who is named as "review" names them, and "reject since TIME" all
 * of whoever has signed up since. Comments have no states: the one leaves them, the other deletes them. Both words take several in a row.
 * Fails when it can't be done, and then nothing is.
 */
export function review(database: Database, folder: string, [command, ...words]: string[]): string {
  if (command === 'review' || command === 'rejected') return listForReview(database, folder, command === 'rejected');
  const status = decisions[command];
  if (!status || !words[0])
    throw new Error(
      'Say "review", "approve ID STATE", "reject ID", "reject @NAME", "reject since TIME", "rejected", "password EMAIL", "space", "remove @NAME" or "backup FILE".',
    );
  const wishes = wishesOf(words);
  // Those from earlier versions get their lasting names, which the answers tell.
  for (const [id] of wishes) statesOf(database, 'id = ?', id);
  const answers = database.transaction(() =>
    wishes.map(([id, state, age]) => {
      const minimumAge = age === undefined ? undefined : ageGroups.find((group) => String(group) === age);
      if (age !== undefined && !minimumAge) throw new Error(`An age is one of ${ageGroups.join(', ')}.`);
      const answer = decide(database, status, id, state);
      if (status === 'approved' && minimumAge) classify(database, id, minimumAge);
      return answer;
    }),
  );
  return answers.immediate().join('\n');
}

/** Each thing that is decided about, with the words behind it. */
function wishesOf(words: string[]): string[][] {
  const wishes: string[][] = [];
  for (const [k, word] of words.entries()) {
    if (k > 0 && (stateOrAge.test(word) || words[k - 1] === 'since')) wishes.at(-1)?.push(word);
    else wishes.push([word]);
  }
  return wishes;
}

const stateOrAge = /^(?:[\da-f]{16}|\d{1,2})$/;

const decisions: Partial<Record<string, Decision>> = { approve: 'approved', reject: 'rejected' };

type Decision = Exclude<PublicationStatus, 'pending'>;

function decide(database: Database, decision: Decision, id: string, name: string | undefined): string {
  if (decision === 'rejected' && id === 'since') return rejectNewAccounts(database, name);
  const states = statesOf(database, 'id = ?', id);
  if (!states.length)
    return (
      decideWithdrawn(database, decision, id, name) ??
      (decision === 'rejected' ? rejectAuthor(database, id) : undefined) ??
      decideComment(database, decision, id)
    );
  if (!name && decision === 'approved')
    throw new Error(`Say which state you have looked at, as "review" lists it: approve ${id} STATE`);
  const chosen = name ? states.filter((state) => state.name === name) : states;
  // Its author has handed in another one since.
  if (!chosen.length && decision === 'approved' && takeBackRejection(database, id, name ?? ''))
    return rejectionTakenBack;
  if (!chosen.length) throw new Error(`Publication ${id} is not what you looked at anymore. Say "review" again.`);
  if (decision === 'approved') return approve(database, chosen[0]);
  for (const state of chosen) reject(database, state);
  return ['It is rejected. To take that back:', ...chosen.map((state) => `approve ${id} ${state.name}`)].join('\n');
}

const rejectionTakenBack = 'The rejection is taken back.';

/** Until somebody has said so, a plugin is for adults. */
function classify(database: Database, id: string, minimumAge: number): void {
  const change = database.prepare(`
    UPDATE publications
    SET details = json_set(details, '$.agePolicy.minimumAge', ?, '$.agePolicy.classified', json('true'))
    WHERE id = ? AND kind = 'extension'`);
  if (!change.run(minimumAge, id).changes) throw new Error('Only plugins have an age.');
}

function approve(database: Database, { id, name, isCorrection, status }: ReviewedState): string {
  if (isCorrection) {
    const columns = 'title, description, searchText, details, byteLength, content';
    database
      .prepare(
        `UPDATE publications SET (${columns}) = (SELECT ${columns} FROM corrections WHERE publicationId = id) WHERE id = ?`,
      )
      .run(id);
    database.prepare('DELETE FROM corrections WHERE publicationId = ?').run(id);
  }
  database.prepare(`UPDATE publications SET status = 'approved' WHERE id = ?`).run(id);
  // They were about what everybody saw. What was changed since, or withdrawn before, may have had them for a reason.
  answerReports(database, id, status !== 'approved');
  takeBackRejection(database, id, name);
  return 'The publication is approved.';
}

function reject(database: Database, { id, name, authorId, isCorrection }: ReviewedState): void {
  const [table, key] = isCorrection ? ['corrections', 'publicationId'] : ['publications', 'id'];
  database.prepare(`UPDATE ${table} SET status = 'rejected' WHERE ${key} = ?`).run(id);
  noteRejection(database, id, name, authorId);
  // The reports were about what everybody saw.
  if (!isCorrection) answerReports(database, id, true);
}

function rejectAuthor(database: Database, name: string): string | undefined {
  const authorId = findByName(database, name);
  return authorId && rejectAll(database, 'authorId = ?', authorId);
}

/** Whoever makes one account after another can be named by none. The time is that of this machine. */
function rejectNewAccounts(database: Database, time = ''): string {
  const since = new Date(/^\d{4}-\d\d-\d\d$/.test(time) ? `${time}T00:00` : time);
  if (Number.isNaN(since.getTime())) throw new Error('Say since when, like this: reject since 2026-05-31T14:00');
  return rejectAll(database, 'authorId IN (SELECT id FROM users WHERE createdAt >= ?)', since.toISOString());
}

function rejectAll(database: Database, condition: string, value: string): string {
  const states = statesOf(database, `${condition} AND status != 'rejected'`, value);
  for (const state of states) reject(database, state);
  const rejected = states.length === 1 ? '1 publication is' : `${states.length} publications are`;
  return `${rejected} rejected. "rejected" lists all, each with the word that takes it back.`;
}

function noteRejection(database: Database, id: string, state: string, authorId: string): void {
  database
    .prepare('INSERT OR IGNORE INTO rejections (publicationId, state, authorId) VALUES (?, ?, ?)')
    .run(id, state, authorId);
}

/** Whoever approves what was rejected takes that back; a state that was mended doesn't undo it. Old rejections name no state. */
function takeBackRejection(database: Database, id: string, state: string): boolean {
  return (
    database.prepare(`DELETE FROM rejections WHERE publicationId = ? AND state IN (?, '')`).run(id, state).changes > 0
  );
}

/** Its author took it out of the community, but reports still wait for an answer, or a rejection still counts against the author. */
function decideWithdrawn(database: Database, decision: Decision, id: string, state = ''): string | undefined {
  const authorId = answerReports(database, id, decision === 'rejected');
  if (decision === 'rejected') {
    if (authorId) noteRejection(database, id, '', authorId);
  } else if (takeBackRejection(database, id, state) && !authorId) return rejectionTakenBack;
  return authorId && 'The reports are answered.';
}

/** Takes the reports off the list, and returns of whom they were. Those who had no reason hold no author back until they are right again. */
function answerReports(database: Database, id: string, wereRight: boolean): string | undefined {
  database
    .prepare('UPDATE users SET reportedWrongly = ? WHERE id IN (SELECT userId FROM reports WHERE publicationId = ?)')
    .run(Number(!wereRight), id);
  return database
    .prepare<[string], string>('DELETE FROM reports WHERE publicationId = ? RETURNING authorId')
    .pluck()
    .all(id)[0];
}

function decideComment(database: Database, decision: Decision, id: string): string {
  const isRejected = decision === 'rejected';
  const change = database.prepare(
    `UPDATE roomTexts SET isRemoved = max(isRemoved, @isRejected), text = iif(@isRejected, '', text) WHERE id = @id`,
  );
  if (!change.run({ id, isRejected: Number(isRejected) }).changes)
    throw new Error(`There is no publication or comment ${id}.`);
  database.prepare('DELETE FROM textReports WHERE textId = ?').run(id);
  return isRejected ? 'The comment is deleted.' : 'The comment stays.';
}
