import type { EditorCallbacks } from '#animation/editor/ui';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';

export function createEditorCallbacks(studio: Studio): EditorCallbacks {
  return {
    get snapshotRef() {
      return studio.projects.snapshotRef;
    },
    onSave: (project) => studio.library.saveProject(project),
    onFlushLocal: (project) => studio.library.saveProjectLocally(project),
    onMakeCollaborative: (project) => attempt(studio, () => studio.projects.makeProjectCollaborative(project)),
    onLocalCopy: (project) =>
      attempt(studio, async () => {
        const session = studio.state.openWork?.session;
        const isOnlyHere = session?.getSnapshot().isLockedOut;
        await studio.projects.openProject(project, { asCopy: true });
        if (isOnlyHere) await session?.forget();
        studio.pages.notify('Это ваша копия. Совместные проекты открываются с главной страницы.');
      }),
    onPublish: (project) => studio.projects.publishTemplate(project),
    onImport: () => studio.imports.chooseFile('project'),
    onImportFigma: () => studio.imports.chooseFile('figma'),
    notify: (text) => studio.pages.notify(text),
    onClose() {
      // The editor saved its project before it asked to be closed.
      const session = studio.state.openWork?.session;
      studio.projects.snapshotRef.current = null;
      studio.store.setState({ openWork: null });
      attempt(studio, () => session?.close());
    },
  };
}
