import type { AccountContext } from '../AccountContext';
import type { DesignLibraryCallbacks } from '../rooms/DesignRoom';
import type { Studio } from '../Studio';
import { kitCallbacks } from './kitCallbacks';

export type Design = ReturnType<typeof createDesign>;

/** What the screens of the design room are given; it stays bound to this account. */
export function createDesign(studio: Studio) {
  const { store } = studio;
  return {
    kitCallbacks: (context: AccountContext) => kitCallbacks(studio, context),
    libraryCallbacks: (context: AccountContext): DesignLibraryCallbacks => ({
      onPersist: (id) => studio.library.persistDesign(id, context),
      onSync: () => studio.library.forceSync(context),
      onDelete: (design) => studio.library.deleteLibraryItem({ design }, context),
      isCurrent: () => studio.account.isAccountCurrent(context),
      onActiveId: (activeDesignId) => store.setState({ activeDesignId }),
      registerFlush: (designFlush) => store.setState({ designFlush }),
      onAnimate: (project) => studio.projects.openProject(project, { context }),
      notify: studio.pages.notify,
    }),
  };
}
