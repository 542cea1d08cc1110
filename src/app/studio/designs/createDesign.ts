import type { DesignLibraryCallbacks } from '#design/host/ui';
import type { AccountContext } from '../AccountContext';
import { checkFileSize } from '../imports/checkFileSize';
import type { Studio } from '../Studio';
import { kitCallbacks } from './kitCallbacks';

export type Design = ReturnType<typeof createDesign>;

/** What the screens of the design room are given; it stays bound to this account. */
export function createDesign(studio: Studio) {
  const { store } = studio;
  return {
    /** Keeps a .fig file as a design and shows it. */
    async openFile(file: File, context: AccountContext): Promise<void> {
      const { maxDesignBytes } = await studio.rooms.load('designLibrary');
      checkFileSize(file, maxDesignBytes, 'Файл дизайна больше 16 МиБ.');
      const bytes = new Uint8Array(await file.arrayBuffer());
      await kitCallbacks(studio, context).onOpenDesign(bytes, file.name, new AbortController().signal);
    },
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
