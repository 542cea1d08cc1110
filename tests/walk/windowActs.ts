import { keyedProject } from '#animation/editor/testing';
import { communityActs } from './communityActs';
import type { StudioWindow } from './openWindow';
import type { World } from './openWorlds';

/** What a user does outside the editor, and what happens to its window, the network and the server. */
export const windowActs: Record<string, (window: StudioWindow, world: World) => unknown> = {
  async 'open a project'({ page: { studio } }, { chance }) {
    const { projects, account } = studio.state;
    if (projects.length && chance.is(0.85)) await studio.cards.open(chance.pick(projects));
    else await studio.projects.createProjectFromDialog({ ...keyedProject(), id: crypto.randomUUID() }, account);
  },
  async 'open what another window shows'({ browser, page: { studio } }, { windows }) {
    const others = windows.filter((other) => other.browser === browser).map(({ page }) => page.studio.state.openWork);
    const project = others.find((work) => work && work !== studio.state.openWork)?.project;
    if (project) await studio.cards.open(project);
  },
  'close the project': ({ page }) => page.editor()?.saving.closeEditor(),
  save: ({ page }) => page.editor()?.saving.saveNow(),
  async 'delete a project'(window, world) {
    const { projects, openWork } = window.page.studio.state;
    // The pages, where projects are deleted, don't show while one is open.
    if (projects.length > 2 && !openWork) await deleteProject(window, world, world.chance.pick(projects));
  },
  /** As the notice about the conflict suggests. */
  async 'keep a conflict as a copy'({ page: { studio, editor } }, { history }) {
    const listed = studio.state.projects.find(({ id }) => studio.state.conflictIds.has(id));
    const project = listed && (await studio.cards.read(listed));
    if (!project) return;
    await studio.cards.makeCopy(project);
    const copy = studio.state.openWork?.project;
    if (!copy || copy.id === project.id) return;
    history.record(copy, project);
    await editor()?.saving.closeEditor();
  },

  ...communityActs,

  'set the clock'({ browser }, { chance }) {
    browser.clockAheadMs = chance.pick([0, 0, 600_000, -600_000, 3e10]);
  },
  reload: (window) => window.reload(),
  'lose the network'({ network }) {
    network.isOnline = false;
  },
  'find the network': (window) => window.goOnline(),
  'lose an answer'({ network }) {
    network.losesNextAnswer = true;
  },
  'kill the server': (_, { server }) => server.kill(),
  'restart the server': (_, { server }) => server.restart(),
  'back up': (_, { server }) => server.isRunning && server.backUp(),
  'go back to the backup': (_, { server }) => server.goBack(),
};

type ListedProject = StudioWindow['page']['studio']['state']['projects'][number];

async function deleteProject({ page }: StudioWindow, { history }: World, listed: ListedProject): Promise<void> {
  const { cards, pages } = page.studio;
  const project = await cards.read(listed);
  // Otherwise another window was here, and nothing is deleted.
  if (project?.updatedAt === listed.updatedAt) history.forget(project);
  cards.askToDelete(listed);
  await cards.confirmDeletion();
  pages.closeOverlay('deleteTarget');
}
