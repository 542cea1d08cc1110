import type { AnimationProject } from '#animation/document';
import type { AccountUser } from '#platform';

/** A published animation. */
export interface CommunityWork {
  id: string;
  title: string;
  description: string;
  author: Pick<AccountUser, 'id' | 'username' | 'avatarUrl' | 'displayName'>;
  project: AnimationProject;
  saved: boolean;
  /** How many people saved it. */
  saves: number;
  /** The author may, and the owner of the shared project that it shows. */
  mayWithdraw?: boolean;
  /** Others see it only when it is "approved", as servers that don't say take it to be. */
  status?: string;
  /** Where the author's newer state stands while the approved one stays. Only the author is told. */
  correction?: string | null;
}

/** The same as the feed lists it, without its project. */
export interface FeedWork extends Omit<CommunityWork, 'project'> {
  width: number;
  height: number;
  fps: number;
  /** Seconds. */
  duration: number;
  layerCount: number;
}
