import type { AnimationProject } from '#animation/document';
import type { SharedProjectInfo } from '#cloud';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { saveProjectFile } from './saveProjectFile';
import { sharedFrom } from './sharedFrom';

export type Cards = ReturnType<typeof createCards>;

/** What a project's card on the home page does. All show failures. */
export function createCards(studio: Studio) {
  const { store } = studio;
  /** Each action of a card's menu closes the menu first. */
  const fromMenu = (work: () => unknown) => {
    store.setState({ openProjectMenu: null });
    return attempt(studio, work);
  };
  /** What needs a project's content, for as long as the account stays. */
  const withContent =
    (work: (project: AnimationProject) => unknown) =>
    ({ id }: Pick<LocalProjectSummary, 'id'>) =>
      fromMenu(async () => {
        const { account: context } = studio.state;
        const { project } = await studio.library.readNewestProject(id, context);
        if (studio.account.isAccountCurrent(context)) await work(project);
      });

  return {
    /** A card's project with its content; nothing when it is no longer on this device. */
    read: async ({ id }: Pick<LocalProjectSummary, 'id'>): Promise<AnimationProject | undefined> =>
      (await studio.services.device.readLocalProject(id, studio.state.account.scope))?.project,
    open: ({ id }: Pick<LocalProjectSummary, 'id'>) =>
      attempt(studio, async () => {
        await studio.projects.openProject({ id });
        if (sharedFrom(studio.state, id)) studio.pages.notify(onlyYouSeeIt);
      }),
    openShared: ({ id }: SharedProjectInfo) =>
      attempt(studio, async () => {
        try {
          await studio.projects.openSharedProject(id);
        } catch (failure) {
          // The list of all tells more.
          studio.pages.openOverlay('roomLibrary', { invitation: '' });
          throw failure;
        }
      }),
    toggleMenu: ({ id }: LocalProjectSummary) =>
      store.setState(({ openProjectMenu }) => ({ openProjectMenu: openProjectMenu === id ? null : id })),
    makeCopy: ({ id }: Pick<LocalProjectSummary, 'id'>) => fromMenu(() => studio.projects.openCopy(id)),
    publish: withContent((project) => studio.projects.publishTemplate(project)),
    makeCollaborative: withContent((project) => studio.projects.makeProjectCollaborative(project)),
    saveFile: withContent((project) => saveProjectFile(studio, project)),
    askToDelete: (project: LocalProjectSummary) => fromMenu(() => studio.pages.openOverlay('deleteTarget', project)),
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

const onlyYouSeeIt = 'Это ваша личная копия, другие её не видят. Совместный проект открывается с главной страницы.';
