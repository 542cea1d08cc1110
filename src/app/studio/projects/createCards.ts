import type { AnimationProject } from '#animation/document';
import { copyProject } from '../../device/copyProject';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { saveProjectFile } from './saveProjectFile';

export type Cards = ReturnType<typeof createCards>;

/** What a project's card on the home page does. All show failures. */
export function createCards(studio: Studio) {
  const { store } = studio;
  /** Each action of a card's menu closes the menu first. */
  const fromMenu = (work: () => unknown) => {
    store.setState({ openProjectMenu: null });
    return attempt(studio, work);
  };

  return {
    open: (project: AnimationProject) =>
      attempt(studio, () => studio.projects.openProject(project, { fromStore: true })),
    toggleMenu: ({ id }: AnimationProject) =>
      store.setState(({ openProjectMenu }) => ({ openProjectMenu: openProjectMenu === id ? null : id })),
    makeCopy: (project: AnimationProject) => fromMenu(() => studio.projects.openProject(copyProject(project))),
    publish: (project: AnimationProject) => fromMenu(() => studio.projects.publishTemplate(project)),
    makeCollaborative: (project: AnimationProject) => fromMenu(() => studio.projects.makeProjectCollaborative(project)),
    saveFile: (project: AnimationProject) => fromMenu(() => saveProjectFile(studio, project)),
    askToDelete: (project: AnimationProject) => fromMenu(() => studio.pages.openOverlay('deleteTarget', project)),
    /** Deletes the project that waits for it. */
    async confirmDeletion(): Promise<void> {
      const { account, overlays } = studio.state;
      const project = overlays.deleteTarget;
      if (!project) return;
      try {
        await studio.library.deleteLibraryItem({ project }, account);
      } catch (failure) {
        if (!studio.account.isAccountCurrent(account)) return;
        studio.pages.closeOverlay('deleteTarget');
        studio.pages.notifyFailure(failure);
      }
    },
  };
}
