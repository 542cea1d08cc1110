import { z } from 'zod';
import { searchForm } from '#basics';
import type { Author } from '../accounts/User';
import { giveBackDisk } from '../answers/currentVisit';
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';
import type { ApprovalRule } from './approvalRule';
import { atOnce } from './atOnce';
import { createRenewal, findableText, isOlder } from './createRenewal';
import type { Publication, PublicationKind, Submission } from './Publication';
import { createPublishing } from './publishing';

export interface Publications {
  /** Newest first. `viewerId` is empty for guests, here and below. */
  list<Kind extends Exclude<PublicationKind, 'kit'>>(
    viewerId: string,
    kind: Kind,
    filter: ListFilter,
  ): Publication<Kind>[];
  /** The same of kits. To say what their files are may take long after an update. */
  listKits(viewerId: string, filter: ListFilter): Generator<void, Publication<'kit'>[]>;
  /** Refuses what doesn't exist and what the viewer may not see alike. */
  find<Kind extends PublicationKind>(viewerId: string, kinds: readonly Kind[], id: string): Publication<Kind>;
  /** The published project or package as JSON text, packed (`packText`). */
  content(id: string): Buffer | undefined;
  /** The id of what the author published from this source before. */
  idOfSource(authorId: string, kind: PublicationKind, sourceId: string): string | undefined;
  /** Gives the publication's id. An approved state stays until its correction is approved. `prepare` checks what was handed in, once the author may publish at all. */
  publish<Kind extends PublicationKind>(
    authorId: string,
    prepare: () => Submission<Kind> | Promise<Submission<Kind>>,
  ): Promise<string>;
  /** What is gone already counts as withdrawn. */
  withdraw(authorId: string, kinds: readonly PublicationKind[], id: string): void;
  /** Saves it for the user, or no longer; what was different before unless `isWanted` says. Returns whether it is saved now. */
  save(userId: string, id: string, isWanted?: boolean): boolean;
}

export interface ListFilter {
  /** "mine" has what waits for review too, "all" only what is approved. */
  view: 'all' | 'mine' | 'saved';
  search?: string;
  /** Only numbers below this one. */
  before?: number;
  offset?: number;
  limit: number;
}

/** All publications of the community. */
export function createPublications(database: Database, mustWait: ApprovalRule): Publications {
  const listOf = (condition: string) =>
    database.prepare<[object], Row>(`
      ${selectForViewer}
        AND ${condition} AND number < @before
        AND ${isFoundBy('@word')} AND NOT EXISTS (SELECT 1 FROM json_each(@otherWords) WHERE NOT ${isFoundBy('value')})
      ORDER BY number DESC LIMIT @limit OFFSET @offset`);
  const lists = {
    all: listOf(`kind = @kind AND status = 'approved'`),
    // The "+" keeps the database from looking through all of that kind for the viewer's few.
    mine: listOf('authorId = @viewerId AND +kind = @kind'),
    saved: listOf('publications.id IN (SELECT publicationId FROM saves WHERE userId = @viewerId) AND +kind = @kind'),
  };
  const find = database.prepare<[object], Row>(`${selectForViewer} AND publications.id = @id`);
  const renewal = createRenewal(database);
  const findSource = database
    .prepare<[string, string, string], string>(
      'SELECT id FROM publications WHERE authorId = ? AND kind = ? AND sourceId = ?',
    )
    .pluck();
  const measure = database.prepare<[string], { owner: string; bytes: number }>(`
    SELECT authorId AS owner, length(content) +
      (SELECT total(length(content)) FROM corrections WHERE publicationId = publications.id) AS bytes
    FROM publications WHERE id = ?`);
  const withdraw = database.prepare('DELETE FROM publications WHERE id = ?');
  const save = database.prepare('INSERT OR IGNORE INTO saves (publicationId, userId) VALUES (?, ?)');
  const unsave = database.prepare('DELETE FROM saves WHERE publicationId = ? AND userId = ?');

  /** What is said of a kit describes the file of its design, which devices compare with what they get. */
  function* readKits(find: () => Row[]): Generator<void, Row[]> {
    const rows = yield* renewal.renewed(find);
    for (const row of rows) {
      if (!row.isOlder) continue;
      row.details = renewal.details(row);
      yield;
    }
    return rows;
  }

  function findRows(viewerId: string, kind: PublicationKind, filter: ListFilter): Row[] {
    const { search = '', before = Number.MAX_SAFE_INTEGER, offset = 0, view, limit } = filter;
    // Whoever searches remembers some words, seldom their order.
    const [word, ...otherWords] = searchForm(search).split(/\s+/);
    const words = { word, otherWords: JSON.stringify(otherWords) };
    return lists[view].all({ viewerId, kind, ...words, before, offset, limit });
  }

  function findForViewer<Kind extends PublicationKind>(viewerId: string, kinds: readonly Kind[], id: string) {
    const rows = () => find.all({ viewerId, id });
    const [row] = kinds.some((kind) => kind === 'kit') ? atOnce(readKits(rows)) : rows();
    if (!row || !kinds.some((kind) => kind === row.kind)) throw new Refusal(404, 'Публикация не найдена.');
    return publicationOf<Kind>(row);
  }

  return {
    list: <Kind extends PublicationKind>(viewerId: string, kind: Kind, filter: ListFilter) =>
      findRows(viewerId, kind, filter).map(publicationOf<Kind>),
    *listKits(viewerId, filter) {
      const rows = yield* readKits(() => findRows(viewerId, 'kit', filter));
      return rows.map(publicationOf<'kit'>);
    },
    find: findForViewer,
    content: renewal.content,
    idOfSource: (authorId, kind, sourceId) => findSource.get(authorId, kind, sourceId),
    publish: createPublishing(database, mustWait),
    withdraw(authorId, kinds, id) {
      // The same request comes again when its answer was lost.
      const stored = measure.get(id);
      if (!stored) return;
      if (!findForViewer(authorId, kinds, id).mayWithdraw)
        throw new Refusal(403, 'Снять публикацию может только её автор.');
      withdraw.run(id);
      giveBackDisk(stored.owner, stored.bytes);
    },
    save(userId, id, isWanted) {
      const { changes } = isWanted ? save.run(id, userId) : unsave.run(id, userId);
      if (isWanted === undefined && !changes) save.run(id, userId);
      return isWanted ?? !changes;
    },
  };
}

/** What lists that come in pages of `pageSize` are asked for. */
export const listQuery = z.object({
  view: z.enum(['all', 'mine', 'saved']).default('all'),
  search: z.string().max(200).default(''),
  offset: z.coerce.number().int().min(0).default(0),
});

export const pageSize = 24;

/** Whether a publication shall be saved. Older pages only ask for the other state. */
export const savedSchema = z.object({ saved: z.boolean().optional() });

/** By its own text or by the author's name on its card. */
const isFoundBy = (word: string) => `(instr(${findableText}, ${word}) OR instr(searchName, ${word}))`;

/** Nobody sees what others still have in review, nor anything of authors whom they blocked, unless it shows a project of their own. */
const selectForViewer = `
  SELECT publications.id, number, kind, title, description, details, byteLength, status, ${isOlder},
    (SELECT status FROM corrections WHERE publicationId = publications.id AND authorId = @viewerId) AS correction,
    authorId, displayName, username, avatarUrl,
    authorId = @viewerId OR sourceId IN (SELECT id FROM rooms WHERE ownerId = @viewerId) AS mayWithdraw,
    EXISTS (SELECT 1 FROM saves WHERE publicationId = publications.id AND userId = @viewerId) AS saved,
    (SELECT count(*) FROM saves WHERE publicationId = publications.id) AS saves
  FROM publications JOIN users ON users.id = authorId
  WHERE (status = 'approved' OR authorId = @viewerId)
    AND (mayWithdraw OR authorId NOT IN (SELECT authorId FROM blockedAuthors WHERE userId = @viewerId))`;

type Row = Omit<Publication, 'author' | 'saved' | 'mayWithdraw' | 'details'> &
  Omit<Author, 'id'> & { authorId: string; saved: 0 | 1; mayWithdraw: 0 | 1; isOlder: 0 | 1; details: string };

function publicationOf<Kind extends PublicationKind>(row: Row): Publication<Kind> {
  const { authorId, displayName, username, avatarUrl, saved, mayWithdraw, isOlder: _, details, kind, ...rest } = row;
  return {
    ...rest,
    kind: kind as Kind, // the query asked for it
    author: { id: authorId, displayName, username, avatarUrl },
    saved: saved === 1,
    mayWithdraw: mayWithdraw === 1,
    details: JSON.parse(details),
  };
}
