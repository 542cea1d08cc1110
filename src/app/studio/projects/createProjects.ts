import type { AnimationProject, ProjectFormat } from '#animation/document';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { createNativeSheets } from './createNativeSheets';
import { createOpenWork } from './createOpenWork';
import { createProjectOpening } from './createProjectOpening';
import { newTemplate } from './newProject';
import { saveProjectFile } from './saveProjectFile';

export type Projects = ReturnType<typeof createProjects>;

export function createProjects(studio: Studio) {
  let isCreating = false;
  return {
    ...createOpenWork(studio),
    ...createProjectOpening(studio),
    ...createNativeSheets(studio),

    /** The dialog gives way to the editor, without the page in between; who presses twice gets one project. Shows failures. */
    async createProjectFromDialog(project: AnimationProject, context = studio.state.account): Promise<void> {
      if (isCreating) return;
      isCreating = true;
      const onKept = () => studio.pages.closeOverlay('newProject');
      await attempt(studio, () => studio.projects.openProject(project, { context, onKept }));
      isCreating = false;
      onKept();
    },
    /** Saves every project of the account as a file, one after another. Shows failures. */
    exportBackup: () =>
      attempt(studio, async () => {
        const { device } = studio.services;
        const { scope } = studio.state.account;
        const projects = await device.listProjectSummaries(scope);
        if (!projects.length) return studio.pages.notify('Нет проектов для резервного копирования');
        for (const { id } of projects) {
          const record = await device.readLocalProject(id, scope);
          if (record) await saveProjectFile(studio, record.project);
        }
        const { awaitedProjects, isDeviceFull } = studio.state;
        studio.pages.notify(awaitedProjects || isDeviceFull ? othersInCloud : 'Экспорт проектов завершён');
      }),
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

const othersInCloud = 'Сохранены проекты с этого устройства. Остальные пока только в облаке.';
