import type { FeedWork } from './CommunityWork';

/** The work as it shows once the user has saved it, or no longer. */
export function markSaved<Work extends Pick<FeedWork, 'saved' | 'saves'>>(work: Work, saved: boolean): Work {
  return { ...work, saved, saves: Math.max(0, work.saves + Number(saved) - Number(work.saved)) };
}
