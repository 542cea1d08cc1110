/*
 * Serves the comments and replies of a shared project and keeps them in one table, where a reply
 * is a row that names its comment. Requests pass through forMembers with the role they need;
 * writing a text, resolving and removing then tell the room's sockets of a change, and pages fetch
 * the list again with the state they know. The list is made for one viewer: texts of blocked
 * authors are emptied, and moments are converted to the composition's present frame rate.
 * Statements that change a row take only its id, so textAt has to confirm first that it belongs to
 * the room.
 */
import { createHash, randomUUID } from 'node:crypto';
import { z } from 'zod';
import { compositionAt } from '#collaboration/document';
import { createTryLimit } from '../../accounts/tryLimit';
import { unreadableRequest } from '../../answers/answerErrors';
import { Refusal } from '../../answers/Refusal';
import type { BlockedAuthors } from '../../community/blockedAuthors';
import type { Database } from '../../database/openDatabase';
import type { RoomSockets } from '../live/roomSockets';
import { type AuthorRow, authorColumns, withAuthor } from '../members/authors';
import type { ForMembers } from '../members/forMembers';
import type { SharedProjects } from '../projects/sharedProjects';

/** A comment, or a reply to one. */
interface Row extends AuthorRow {
  id: string;
  /**
   * Null marks a comment; a reply has the id of the comment that it belongs to.
   */
  commentId: string | null;
  createdAt: string;
  text: string;
  /** What a comment is about, as JSON: the moment and the layer. */
  anchor: string | null;
  isResolved: 0 | 1;
  isRemoved: 0 | 1;
  isBlocked: 0 | 1;
}

/** Texts in one shared project. Pages load all of them at once. */
const mostTexts = 3000;

/** What one person can say in an hour, so that nobody fills the project with spam while the others look away. */
const mostInHour = 300;

/** What people say about moments and layers of a shared project. */
export function discussionRoutes(
  forMembers: ForMembers,
  database: Database,
  blockedAuthors: BlockedAuthors,
  sockets: RoomSockets,
  projects: SharedProjects,
) {
  // Ordered by rowid, so a comment comes before its replies, which commentsOf relies on. The left
  // join keeps texts whose author has no row among the users any more.
  const list = database.prepare<[object], Row>(`
    SELECT roomTexts.id, commentId, ${authorColumns}, roomTexts.createdAt, text, anchor, isResolved, isRemoved,
      authorId IN (SELECT authorId FROM blockedAuthors WHERE userId = @viewerId) AS isBlocked
    FROM roomTexts LEFT JOIN users ON users.id = authorId WHERE roomId = @roomId ORDER BY roomTexts.rowid`);
  // Removed texts don't count, so removing some makes room for new ones.
  const count = database
    .prepare<[string], number>('SELECT count(*) FROM roomTexts WHERE roomId = ? AND isRemoved = 0')
    .pluck();
  const add = database.prepare(`
    INSERT INTO roomTexts (id, roomId, commentId, authorId, createdAt, text, anchor)
    VALUES (@id, @roomId, @commentId, @authorId, @createdAt, @text, @anchor)`);
  // The room is part of the condition: an id from another project is not found, even if it exists.
  const find = database.prepare<[string, string], { authorId: string; commentId: string | null }>(
    'SELECT authorId, commentId FROM roomTexts WHERE roomId = ? AND id = ?',
  );
  const resolve = database.prepare('UPDATE roomTexts SET isResolved = ? WHERE id = ?');
  // The row stays with an empty text, so the replies under a removed comment still have a place.
  const remove = database.prepare(`UPDATE roomTexts SET isRemoved = 1, text = '' WHERE id = ?`);
  const report = database.prepare('REPLACE INTO textReports (textId, userId, reason) VALUES (?, ?, ?)');

  // Counted by author alone, so what a person writes in different projects adds up.
  const saidByAuthor = createTryLimit(mostInHour, 60 * 60 * 1000);

  /** In whose frames the moment of a comment is counted; nothing once its composition is gone. */
  const fpsNow = (roomId: string, { compositionId }: Pick<Anchor, 'compositionId'>) =>
    compositionAt(projects.read(roomId).project, compositionId)?.fps;

  function textAt(roomId: string, kind: string, id: string) {
    const found = find.get(roomId, id);
    // The kind in the address has to fit the row. A reply asked for as a comment gives 404, and so
    // does any word other than the two.
    if (!found || kind !== (found.commentId ? 'reply' : 'comment'))
      throw new Refusal(404, 'Комментарий не найден. Обновите список.');
    return found;
  }

  function say(roomId: string, authorId: string, text: string, place: { commentId?: string; anchor?: object }): void {
    if (Number(count.get(roomId)) >= mostTexts)
      throw new Refusal(400, 'В проекте может быть до 3000 комментариев и ответов. Удалите ненужные.');
    // Asked only after the project is known to have room, so a refusal for a full project uses up
    // none of the author's hour.
    if (!saidByAuthor.take(authorId))
      throw new Refusal(429, 'За последний час вы написали много комментариев. Продолжите через час.');
    const { commentId = null, anchor } = place;
    const [id, createdAt] = [randomUUID(), new Date().toISOString()];
    add.run({ id, roomId, commentId, authorId, createdAt, text, anchor: anchor ? JSON.stringify(anchor) : null });
    sockets.tellChange(roomId);
  }

  return [
    forMembers('viewer', 'GET /comments', { query: knownComments }, ({ roomId, user, query }) => {
      const comments = commentsOf(list.all({ roomId, viewerId: user.id }), (anchor) => fpsNow(roomId, anchor));
      // Hashed from what this viewer gets, after blocking and conversion. So blocking an author or
      // changing the frame rate gives a new state too, though no text has changed.
      const state = createHash('sha256').update(JSON.stringify(comments)).digest('hex').slice(0, 16);
      // A page that names the present state gets only the state back; a missing or older one
      // brings the whole list.
      return { state, ...(query.known !== state && { comments }) };
    }),
    forMembers('editor', 'POST /comments', { body: newComment }, ({ roomId, user, body: { text, anchor } }) =>
      say(roomId, user.id, text, { anchor: { ...anchor, fps: fpsNow(roomId, anchor) } }),
    ),
    forMembers('editor', 'PUT /comments/:id', { body: resolution }, ({ roomId, id, body: { resolved } }) => {
      // Called for its error alone: only comments can be resolved, and only those of this room.
      textAt(roomId, 'comment', id);
      resolve.run(Number(resolved), id);
      sockets.tellChange(roomId);
    }),
    forMembers('editor', 'POST /comments/:id/replies', { body: newReply }, ({ roomId, user, id, body: { text } }) => {
      // Replies go one level deep, since the id of another reply is refused here.
      textAt(roomId, 'comment', id);
      say(roomId, user.id, text, { commentId: id });
    }),
    forMembers('viewer', 'POST /discussion/:kind/:id/report', { body: reasons }, ({ roomId, user, kind, id, body }) => {
      textAt(roomId, kind, id);
      report.run(id, user.id, body.reason);
    }),
    forMembers('viewer', 'DELETE /discussion/:kind/:id', {}, ({ roomId, user, role, kind, id }) => {
      // A missing text gives 404 before the question of rights comes up. The owner may remove
      // everybody's texts, others only their own.
      if (textAt(roomId, kind, id).authorId !== user.id && role !== 'owner')
        throw new Refusal(403, 'Удалить текст может только его автор или владелец проекта.');
      remove.run(id);
      sockets.tellChange(roomId);
    }),
    forMembers('viewer', 'PUT /discussion-blocks/:userId', { body: blocking }, ({ user, userId, body }) => {
      if (body.blocked) blockedAuthors.block(user.id, userId);
      else blockedAuthors.unblock(user.id, userId);
    }),
  ];
}

/** The last comment first, its replies as they were said. */
function commentsOf(rows: readonly Row[], fpsNow: (anchor: Anchor) => number | undefined) {
  const replies = new Map<string, ReturnType<typeof textOf>[]>();
  for (const row of rows) {
    // A reply whose comment isn't in the map yet is dropped without an error, hence the need for
    // rows in order.
    if (row.commentId) replies.get(row.commentId)?.push(textOf(row));
    else replies.set(row.id, []);
  }
  // The filter makes a new array, so reversing it leaves the rows as they were.
  const comments = rows.filter(({ commentId }) => !commentId).reverse();
  return comments.map((row) => ({
    ...textOf(row),
    anchor: inFramesOfNow(JSON.parse(row.anchor ?? '{}'), fpsNow),
    resolved: row.isResolved === 1,
    replies: replies.get(row.id) ?? [],
  }));
}

/** The anchor with its moment where it was, though frames have become longer or shorter since. */
function inFramesOfNow({ fps, ...anchor }: Anchor, fpsNow: (anchor: Anchor) => number | undefined) {
  const { timeTick, endTick } = anchor;
  // A comment at tick 48 with 24 frames a second, in a composition that now has 60, grows by 2.5
  // to tick 120: two seconds both times. Without a stored rate, or once the composition is gone,
  // the factor is 1 and the ticks stay.
  const growth = fps ? (fpsNow(anchor) ?? fps) / fps : 1;
  const ticks = (before: number) => Math.round(before * growth);
  return { ...anchor, timeTick: ticks(timeTick), ...(endTick !== undefined && { endTick: ticks(endTick) }) };
}

function textOf(row: Row) {
  const { id, author, createdAt } = withAuthor(row);
  const [removed, blocked] = [row.isRemoved === 1, row.isBlocked === 1];
  // The text of a blocked author is emptied here, so it doesn't reach the viewer's page at all;
  // the entry itself remains and holds the replies.
  return { id, author, createdAt, text: blocked ? '' : row.text, removed, blocked };
}

/** Pages ask again and again. Who names the state that they have gets no comments as long as it lasts. */
const knownComments = z.object({ known: z.string().optional() });

/**
 * Trimmed before it is measured, so a text of spaces alone is refused.
 */
const text = z.string().trim().min(1).max(4000);

const id = z.string().max(100);

const tick = z.int(unreadableRequest).min(0);

const anchor = z.object({
  compositionId: id.nullable().exactOptional(),
  timeTick: tick,
  endTick: tick.exactOptional(),
  layerId: id.exactOptional(),
  keyframeId: id.exactOptional(),
});

/** As it is stored, with the frames in a second that its composition had; older ones lack that. */
type Anchor = z.infer<typeof anchor> & { fps?: number | undefined };

const newComment = z.object({ text, anchor });

const newReply = z.object({ text });

const resolution = z.object({ resolved: z.boolean() });

const blocking = z.object({ blocked: z.boolean() });

const reasons = z.object({ reason: z.enum(['unsafe', 'spam', 'rights', 'other']) });
