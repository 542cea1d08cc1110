import type { AnimationProject, ProjectFormat } from '#animation/document';
import { attempt } from '../attempt';
import { createBackup } from '../backup/createBackup';
import type { Studio } from '../Studio';
import { createNativeSheets } from './createNativeSheets';
import { createOpenWork } from './createOpenWork';
import { createProjectOpening } from './createProjectOpening';
import { newTemplate } from './newProject';

export type Projects = ReturnType<typeof createProjects>;

export function createProjects(studio: Studio) {
  let isCreating = false;
  return {
    ...createOpenWork(studio),
    ...createProjectOpening(studio),
    ...createNativeSheets(studio),
    ...createBackup(studio),

    /** The dialog gives way to the editor, without the page in between; who presses twice gets one project. Shows failures. */
    async createProjectFromDialog(project: AnimationProject, context = studio.state.account): Promise<void> {
      if (isCreating) return;
      isCreating = true;
      const onKept = () => studio.pages.closeOverlay('newProject');
      await attempt(studio, () => studio.projects.openProject(project, { context, onKept }));
      isCreating = false;
      onKept();
    },
    /** Asks for the template publish form, or first for the sign-in. */
    publishTemplate(project: AnimationProject): void {
      if (!studio.state.account.user) {
        studio.account.requireLoginFor({ project: { id: project.id, purpose: 'publish' } });
        return;
      }
      studio.pages.closeOverlay('templatePicker');
      studio.pages.openOverlay('templatePublish', project);
      void studio.account.refreshServerConfig();
    },
    /** Opens a new project in a template's format. Shows failures. */
    startTemplate(format: ProjectFormat): Promise<void> {
      studio.pages.closeOverlay('templatePicker');
      return attempt(studio, () => studio.projects.openProject(newTemplate(format)));
    },
  };
}
