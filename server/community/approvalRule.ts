import type { Database } from '../database/openDatabase';

/** Whether what a user publishes waits until somebody approves it. */
export type ApprovalRule = (authorId: string) => boolean;

/**
 * Everything waits when the studio's owner wants that; and always what comes from an author of whom something was rejected, or whom several
 * people have reported. A single one could otherwise silence all others; and whoever does it with several accounts can do it once, since
 * those whose last report had no reason don't count.
 */
export function createApprovalRule(database: Database, needsReview: boolean): ApprovalRule {
  const isDoubted = database
    .prepare<[object], 0 | 1>(`
      SELECT EXISTS (SELECT 1 FROM rejections WHERE authorId = @authorId)
        OR (
          SELECT count(DISTINCT userId) FROM reports JOIN users ON id = userId
          WHERE authorId = @authorId AND NOT reportedWrongly
        ) >= ${enoughReporters}`)
    .pluck();
  return (authorId) => needsReview || isDoubted.get({ authorId }) === 1;
}

const enoughReporters = 3;
