import type { AnimationProject } from '#animation/document';
import type { TemplateDraft } from '#extensions/ui';
import { identityOf } from '../AccountContext';
import type { CommunityOperations, Studio } from '../Studio';

type DraftOperations = Pick<
  CommunityOperations,
  'draftFor' | 'keepDraft' | 'forgetDraft' | 'forgetAccount' | 'feedCache'
>;

/** What the community's screens remember between visits, for as long as the account stays. */
export function createDrafts(studio: Studio): DraftOperations {
  const drafts = new Map<string, TemplateDraft>();
  const feedCache: { current: unknown } = { current: null };
  const keyOf = ({ id }: AnimationProject) => `${identityOf(studio.state.account)}:${id}`;
  return {
    feedCache,
    draftFor: (project) => drafts.get(keyOf(project)),
    keepDraft: (project, draft) => drafts.set(keyOf(project), draft),
    forgetDraft: (project) => drafts.delete(keyOf(project)),
    forgetAccount() {
      drafts.clear();
      feedCache.current = null;
    },
  };
}
