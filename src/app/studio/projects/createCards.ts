/*
 * Turns presses on a project's card into calls on the studio's projects, library and pages.
 * Opening goes through `openOnce`, which counts a page switch so that an earlier opening finds
 * that nobody waits for it any more. Work on a project's content goes through `withContent`, which
 * reads the newest project first and drops the work if the account changed meanwhile. Deletion
 * takes two calls: `askToDelete` puts the project into the `deleteTarget` overlay, and
 * `confirmDeletion` takes it from there.
 */
import type { AnimationProject } from '#animation/document';
import type { SharedProjectInfo } from '#cloud';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import { createPatience } from '../createPatience';
import { turnToNext, watchPlace } from '../pages/watchPlace';
import type { Studio } from '../Studio';
import { saveProjectFile } from './saveProjectFile';
import { sharedFrom } from './sharedFrom';

export type Cards = ReturnType<typeof createCards>;

/** What a project's card on the home page does. All show failures. */
export function createCards(studio: Studio) {
  const { store } = studio;
  const doOnce = createPatience(studio);
  /** Whoever comes back from something else and presses once more waits for it anew. */
  function openOnce(name: string, work: (hasStayed: () => boolean) => unknown): Promise<void> {
    let hasStayed = () => true;
    const open = () => {
      // Raises the counter before it notes the place, so this test starts out true while those of
      // earlier openings turn false.
      hasStayed = turnToNext(studio);
      return work(hasStayed);
    };
    // The arrow reads the variable at each call. Passing `hasStayed` itself would hand over the
    // first function, which is true forever.
    return doOnce(`open ${name}`, open, () => hasStayed());
  }
  /** What needs a project's content, for as long as the account stays. It comes from a card's menu, which closes first. */
  const withContent =
    (name: string, work: (project: AnimationProject, hasStayed: () => boolean) => unknown) =>
    ({ id }: Pick<LocalProjectSummary, 'id'>) => {
      store.setState({ openProjectMenu: null });
      return doOnce(`${name} ${id}`, async () => {
        const { account: context } = studio.state;
        // Noted before the read, so that whatever the user opens during the read counts as having
        // left.
        const hasStayed = watchPlace(studio);
        const { project } = await studio.library.readNewestProject(id, context);
        if (studio.account.isAccountCurrent(context)) await work(project, hasStayed);
      });
    };

  return {
    /** A card's project with its content; nothing when it is no longer on this device. */
    read: async ({ id }: Pick<LocalProjectSummary, 'id'>): Promise<AnimationProject | undefined> =>
      (await studio.services.device.readLocalProject(id, studio.state.account.scope))?.project,
    open: ({ id }: Pick<LocalProjectSummary, 'id'>) =>
      openOnce(id, async (hasStayed) => {
        await studio.projects.openProject({ id }, { hasStayed });
        // `openProject` also returns normally when it has only listed the project, so the notice
        // depends on what is really open.
        if (studio.state.openWork?.project.id === id && sharedFrom(studio.state, id)) studio.pages.notify(onlyYouSeeIt);
      }),
    // A shared project can have the id of a local one. With id 7 the keys are `open shared 7` and
    // `open 7`, so neither press is taken for the other.
    openShared: ({ id }: SharedProjectInfo) =>
      openOnce(`shared ${id}`, async (hasStayed) => {
        try {
          await studio.projects.openSharedProject(id);
        } catch (failure) {
          // The list of all tells more.
          if (hasStayed()) studio.pages.openOverlay('roomLibrary', { invitation: '' });
          throw failure;
        }
      }),
    // One id is held for all cards: with a's menu open, pressing a gives null and pressing b moves
    // the menu to b.
    toggleMenu: ({ id }: LocalProjectSummary) =>
      store.setState(({ openProjectMenu }) => ({ openProjectMenu: openProjectMenu === id ? null : id })),
    makeCopy({ id }: Pick<LocalProjectSummary, 'id'>) {
      store.setState({ openProjectMenu: null });
      return doOnce(`copy ${id}`, () => studio.projects.openCopy(id));
    },
    publish: withContent('publish', (project, hasStayed) => hasStayed() && studio.projects.publishTemplate(project)),
    makeCollaborative: withContent('share', (project, hasStayed) =>
      studio.projects.makeProjectCollaborative(project, hasStayed),
    ),
    saveFile: withContent('save', (project) => saveProjectFile(studio, project)),
    askToDelete(project: LocalProjectSummary) {
      store.setState({ openProjectMenu: null });
      studio.pages.openOverlay('deleteTarget', project);
    },
    /** Deletes the project that waits for it. */
    async confirmDeletion(): Promise<void> {
      // Both are noted before the wait, as either may be another one when a failure arrives.
      const { account, overlays } = studio.state;
      const project = overlays.deleteTarget;
      if (!project) return;
      try {
        await studio.library.deleteLibraryItem({ project }, account);
      } catch (failure) {
        if (!studio.account.isAccountCurrent(account)) return;
        studio.pages.closeAbout('deleteTarget', project.id);
        studio.pages.notifyFailure(failure);
      }
    },
  };
}

const onlyYouSeeIt = 'Это ваша личная копия, другие её не видят. Совместный проект открывается с главной страницы.';
