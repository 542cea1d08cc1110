import type { DesignOperations, Studio } from '../Studio';
import { kitCallbacks } from './kitCallbacks';

export function createDesign(studio: Studio): DesignOperations {
  const { store } = studio;
  return {
    kitCallbacks: (context) => kitCallbacks(studio, context),
    libraryCallbacks: (context) => ({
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
