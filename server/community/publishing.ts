import { createHash } from 'node:crypto';
import { searchForm } from '#basics';
import { createTryLimit } from '../accounts/tryLimit';
import { largestGrowth } from '../answers/bodySizes';
import { inMemory, takeDisk } from '../answers/currentVisit';
import { packText } from '../answers/packedText';
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';
import type { ApprovalRule } from './approvalRule';
import { jsonWithPlainPictures } from './jsonWithPlainPictures';
import type { PublicationKind, PublicationStatus, Submission } from './Publication';
import type { Publications } from './publications';

/** Stores what authors hand in. A correction that waits for approval leaves the approved state as it is. */
export function createPublishing(database: Database, mustWait: ApprovalRule): Publications['publish'] {
  const readTerms = database.prepare<[string], string | null>('SELECT acceptedTerms FROM users WHERE id = ?').pluck();
  const findKnown = database.prepare<[object], { id: string; status: PublicationStatus }>(
    'SELECT id, status FROM publications WHERE authorId = @authorId AND kind = @kind AND sourceId = @sourceId',
  );
  const correct = database.prepare(`
    REPLACE INTO corrections
      (publicationId, status, title, description, searchText, details, byteLength, content)
    VALUES
      (@id, 'pending', @title, @description, @searchText, @details, @byteLength, @content)`);
  const forgetCorrection = database.prepare('DELETE FROM corrections WHERE publicationId = ?');
  const replace = database.prepare(`
    INSERT INTO publications
      (id, kind, authorId, sourceId, status, title, description, searchText, details, byteLength, content)
    VALUES
      (@id, @kind, @authorId, @sourceId, @status, @title, @description, @searchText, @details, @byteLength, @content)
    ON CONFLICT (authorId, kind, sourceId) DO UPDATE SET
      status = excluded.status, title = excluded.title, description = excluded.description,
      searchText = excluded.searchText, details = excluded.details,
      byteLength = excluded.byteLength, content = excluded.content`);

  const measure = database
    .prepare<[object], number>(`
      SELECT (SELECT total(length(content)) FROM publications WHERE id = @id) +
        (SELECT total(length(content)) FROM corrections WHERE publicationId = @id)`)
    .pluck();

  /**
   * Otherwise its author could show something else until the studio's owner has looked, or withdraw it and publish it anew. Whoever was wrong before holds
   * nothing back.
   */
  const isReported = database
    .prepare<[object], 0 | 1>(`
      SELECT EXISTS (
        SELECT 1 FROM reports JOIN users ON users.id = userId
        WHERE authorId = @authorId AND sourceId = @sourceId AND NOT reportedWrongly)`)
    .pluck();

  const store = database.transaction((state: Source & { [column: string]: unknown }): string => {
    const known = findKnown.get(state);
    const id = known?.id ?? idOf(state);
    const waits = mustWait(state.authorId) || isReported.get(state) === 1;
    const sizeBefore = Number(measure.get({ id }));
    if (waits && known?.status === 'approved') correct.run({ ...state, id });
    else {
      replace.run({ ...state, id, status: waits ? 'pending' : 'approved' });
      forgetCorrection.run(id);
    }
    takeDisk(Number(measure.get({ id })) - sizeBefore);
    return id;
  });

  const publishedByAuthor = createTryLimit(mostInHour, 60 * 60 * 1000);

  return async (authorId, prepare) => {
    if (readTerms.get(authorId) !== termsVersion) throw new Refusal(403, 'Примите правила комьюнити и повторите.');
    if (!publishedByAuthor.take(authorId))
      throw new Refusal(429, 'За последний час вы отправили много публикаций. Продолжите через час.');
    return inMemory(largestGrowth, async () => {
      const { details, content: handedIn, ...submission } = await prepare();
      const content = jsonWithPlainPictures(Buffer.from(handedIn));
      return store.immediate({
        ...submission,
        authorId,
        searchText: searchForm(`${submission.title} ${submission.description}`),
        details: JSON.stringify(details),
        byteLength: content.length,
        content: await packText(content),
      });
    });
  };
}

/** What is withdrawn and published anew keeps its id: links lead to it again, and a device that has it knows it. */
function idOf({ authorId, kind, sourceId }: Source): string {
  const digest = createHash('sha256')
    .update(JSON.stringify([authorId, kind, sourceId]))
    .digest('hex');
  return digest.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12}).*/, '$1-$2-$3-$4-$5');
}

interface Source extends Pick<Submission<PublicationKind>, 'kind' | 'sourceId'> {
  authorId: string;
}

/** What one author can hand in, also what is refused: the checks hold the server. The community's page shows 60 works of all. */
const mostInHour = 30;

/** The community rules that authors accept before they publish. */
export const termsVersion = '2026-10-12';
