import type { Database } from '../database/openDatabase';

/** Whether what a user publishes waits until somebody approves it. */
export type ApprovalRule = (authorId: string) => boolean;

/** Everything waits when the studio's owner wants that; and always what comes from an author of whom something was rejected, or a report is open. */
export function createApprovalRule(database: Database, needsReview: boolean): ApprovalRule {
  const isDoubted = database
    .prepare<[object], 0 | 1>(`
      SELECT EXISTS (SELECT 1 FROM rejections WHERE authorId = @authorId)
        OR EXISTS (SELECT 1 FROM reports WHERE authorId = @authorId)`)
    .pluck();
  return (authorId) => needsReview || isDoubted.get({ authorId }) === 1;
}
