import type { AccountContext } from '../AccountContext';
import type { StudioState } from '../StudioState';

/** A project or a design, and the account that it belongs to. */
export interface OwnItem {
  id: string;
  context: AccountContext;
  isDesign: boolean;
}

/** What lies open and belongs to its user alone. */
export function openItem({ openWork, page, activeDesignId, account }: StudioState): OwnItem | undefined {
  if (openWork) {
    const { project, context, session } = openWork;
    return session ? undefined : { id: project.id, context, isDesign: false };
  }
  return page === 'design' && activeDesignId ? { id: activeDesignId, context: account, isDesign: true } : undefined;
}
