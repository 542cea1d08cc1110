import { translate } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { newProject, parseProjectChoices } from './newProject';

/** The two dialogs that a host shell may show as sheets of its own, one at a time. */
export function createNativeSheets(studio: Studio) {
  const { host } = studio.services;
  let isSheetOpen = false;

  /** The sheet's answer, or nothing when the user closed it. */
  async function answerOf(sheet: Promise<unknown>): Promise<unknown> {
    isSheetOpen = true;
    try {
      return await sheet;
    } finally {
      isSheetOpen = false;
    }
  }

  return {
    /** Shows the host shell's sheet for a new project, else the studio's dialog. Shows failures. */
    startNewProject: (): Promise<void> =>
      attempt(studio, async () => {
        if (isSheetOpen) return;
        const context = studio.state.account;
        const sheet = host.presentNewProject(translate('Моя анимация'));
        if (!sheet) return studio.pages.openOverlay('newProject');
        const answer = await answerOf(sheet);
        if (answer) await studio.projects.createProjectFromDialog(newProject(parseProjectChoices(answer)), context);
      }),
    /** Shows failures. */
    openMainMenu: (): Promise<void> =>
      attempt(studio, async () => {
        if (isSheetOpen) return;
        const sheet = host.presentMainMenu();
        if (!sheet) return studio.pages.openOverlay('homeMenu');
        const { action } = ((await answerOf(sheet)) ?? {}) as { action?: string };
        if (action === 'create') await studio.projects.startNewProject();
        else if (action === 'import') studio.imports.chooseFile('project');
        else if (action === 'plugin') studio.imports.chooseFile('addon');
        else if (action === 'templates') await studio.pages.showPage('feed');
      }),
  };
}
