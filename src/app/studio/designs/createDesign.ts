import type { DesignLibraryCallbacks } from '#design/host/ui';
import type { AccountContext } from '../AccountContext';
import { watchPlace } from '../pages/watchPlace';
import type { Studio } from '../Studio';
import { kitCallbacks } from './kitCallbacks';

export type Design = ReturnType<typeof createDesign>;

/** What the screens of the design room are given; it stays bound to this account. */
export function createDesign(studio: Studio) {
  const { store } = studio;
  return {
    /** Keeps .fig files as designs. A single one opens, and several are shown in the list. */
    async openFiles(files: readonly File[], context: AccountContext): Promise<void> {
      const isStillHere = watchPlace(studio);
      const { keepDesignFiles } = await studio.rooms.load('designLibrary');
      const { designs, failures } = await keepDesignFiles(files, context.scope);
      if (!studio.account.isAccountCurrent(context)) return;
      for (const { id } of designs) studio.library.persistDesign(id, context);
      // Whoever went on meanwhile finds them there later.
      if (designs.length && isStillHere()) {
        const activeDesignId = designs.length === 1 ? designs[0].id : null;
        // What is open gives way, be it a design or an animation, and is saved before.
        await studio.projects.closeProject(() => store.setState({ page: 'design', activeDesignId }));
        await studio.pages.showPage('design');
      }
      if (failures) throw new Error(failures);
    },
    kitCallbacks: (context: AccountContext) => kitCallbacks(studio, context),
    libraryCallbacks: (context: AccountContext): DesignLibraryCallbacks => ({
      getNewest: async (id, stored) => void (await studio.library.getNewest(id, context, stored, true)),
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
