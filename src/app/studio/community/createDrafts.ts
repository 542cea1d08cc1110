import type { AnimationProject } from '#animation/document';
import type { TemplateDraft } from '#extensions/community/ui';
import { identityOf } from '../AccountContext';
import type { Studio } from '../Studio';

/** What the community's screens remember between visits, for as long as the account stays. */
export function createDrafts(studio: Studio) {
  const drafts = new Map<string, TemplateDraft>();
  const feedCache: { current: unknown } = { current: null };
  const keyOf = ({ id }: AnimationProject) => `${identityOf(studio.state.account)}:${id}`;
  return {
    /** What the feed remembers between visits. */
    feedCache,
    draftFor: (project: AnimationProject) => drafts.get(keyOf(project)),
    keepDraft(project: AnimationProject, draft: TemplateDraft): void {
      drafts.set(keyOf(project), draft);
    },
    forgetDraft(project: AnimationProject): void {
      drafts.delete(keyOf(project));
    },
    /** Drops the drafts and the feed's memory, which belong to an account. */
    forgetAccount(): void {
      drafts.clear();
      feedCache.current = null;
    },
  };
}
