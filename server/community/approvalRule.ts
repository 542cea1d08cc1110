import type { Database } from '../database/openDatabase';

/** Whether what a user publishes waits until somebody approves it. */
export type ApprovalRule = (authorId: string) => boolean;

/**
 * Everything waits when the studio's owner wants that; and always what comes from an author of whom something was rejected, or whom several
 * people have reported. A single one could otherwise silence all others: so the accounts of one network count as one, new ones not yet,
 * and those whose last report had no reason not any more.
 */
export function createApprovalRule(database: Database, needsReview: boolean): ApprovalRule {
  const isDoubted = database
    .prepare<[object], 0 | 1>(`
      SELECT EXISTS (SELECT 1 FROM rejections WHERE authorId = @authorId)
        OR (
          SELECT min(count(DISTINCT userId), count(DISTINCT coalesce(addressHash, userId)))
          FROM reports JOIN users ON id = userId
          WHERE authorId = @authorId AND NOT reportedWrongly AND createdAt < @newSince
        ) >= ${enoughReporters}`)
    .pluck();
  return (authorId) => {
    const newSince = new Date(Date.now() - newForMs).toISOString();
    return needsReview || isDoubted.get({ authorId, newSince }) === 1;
  };
}

const enoughReporters = 3;

const newForMs = 3 * 24 * 60 * 60 * 1000;
