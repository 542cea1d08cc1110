import { duplicateProject } from '#animation/document';
import { attempt } from '../failures';
import type { CardOperations, Studio } from '../Studio';
import { saveProjectFile } from './saveProjectFile';

export function createCards(studio: Studio): CardOperations {
  const { store } = studio;
  /** Each action of a card's menu closes the menu first. */
  const fromMenu = (work: () => unknown) => {
    store.setState({ openProjectMenu: null });
    return attempt(studio, work);
  };

  return {
    open: (project) => attempt(studio, () => studio.projects.openProject(project, { fromStore: true })),
    toggleMenu: ({ id }) =>
      store.setState(({ openProjectMenu }) => ({ openProjectMenu: openProjectMenu === id ? null : id })),
    makeCopy: (project) => fromMenu(() => studio.projects.openProject(duplicateProject(project))),
    publish: (project) => fromMenu(() => studio.projects.publishTemplate(project)),
    makeCollaborative: (project) => fromMenu(() => studio.projects.makeProjectCollaborative(project)),
    saveFile: (project) => fromMenu(() => saveProjectFile(studio, project)),
    askToDelete: (project) => fromMenu(() => studio.pages.openOverlay('deleteTarget', project)),
    async confirmDeletion() {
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
