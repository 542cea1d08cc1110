import { attempt } from '../failures';
import type { ProjectOperations, Studio } from '../Studio';
import { createNativeSheets } from './createNativeSheets';
import { createOpenWork } from './createOpenWork';
import { newTemplate } from './newProject';
import { openProject } from './openProject';
import { makeProjectCollaborative, openRoom } from './openRoom';
import { exportBackup } from './saveProjectFile';

export function createProjects(studio: Studio): ProjectOperations {
  return {
    ...createOpenWork(studio),
    ...createNativeSheets(studio),
    openProject: (project, options) => openProject(studio, project, options),
    openRoom: (room) => openRoom(studio, room),
    makeProjectCollaborative: (project) => makeProjectCollaborative(studio, project),
    createProjectFromDialog(project, context = studio.state.account) {
      studio.pages.closeOverlay('newProject');
      return attempt(studio, () => openProject(studio, project, { context }));
    },
    exportBackup: () => attempt(studio, () => exportBackup(studio)),
    publishTemplate(project) {
      if (!studio.state.account.user) return studio.account.requireLogin();
      studio.pages.closeOverlay('templatePicker');
      studio.pages.openOverlay('templatePublish', project);
    },
    startTemplate(format) {
      studio.pages.closeOverlay('templatePicker');
      return attempt(studio, () => openProject(studio, newTemplate(format)));
    },
  };
}
