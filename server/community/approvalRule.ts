import type { Database } from '../database/openDatabase';

/** Whether what a user publishes waits until somebody approves it. */
export type ApprovalRule = (authorId: string) => boolean;

/**
 * Everything waits when the studio's owner wants that; and always what comes from an author of whom something was rejected, or whom several
 * people have reported. A single one could otherwise silence all others.
 */
export function createApprovalRule(database: Database, needsReview: boolean): ApprovalRule {
  const isDoubted = database
    .prepare<[object], 0 | 1>(`
      SELECT EXISTS (SELECT 1 FROM rejections WHERE authorId = @authorId)
        OR (SELECT count(DISTINCT userId) FROM reports WHERE authorId = @authorId) >= ${enoughReporters}`)
    .pluck();
  return (authorId) => needsReview || isDoubted.get({ authorId }) === 1;
}

const enoughReporters = 3;
