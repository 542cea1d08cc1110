/*
 * Passes what the open editor asks for to the studio's library, projects, imports and pages.
 * Sharing and copying run under keys with the project's id, and a copy also settles the conflict
 * that its project is in.
 */
import type { EditorCallbacks } from '#animation/editor/ui';
import { attempt } from '../attempt';
import { createPatience } from '../createPatience';
import type { Studio } from '../Studio';

export function createEditorCallbacks(studio: Studio): EditorCallbacks {
  const doOnce = createPatience(studio);
  return {
    get snapshotRef() {
      return studio.projects.snapshotRef;
    },
    onSave: (project) => studio.library.saveProject(project),
    onFlushLocal: (project) => studio.library.saveProjectLocally(project),
    onMakeCollaborative: (project) =>
      doOnce(`share ${project.id}`, () => studio.projects.makeProjectCollaborative(project)),
    onLocalCopy: (project) =>
      doOnce(`copy ${project.id}`, async () => {
        const session = studio.state.openWork?.session;
        // Only the id goes on: `openCopy` reads the record itself and gives up its conflict once
        // the copy is kept.
        if (!session && studio.state.conflictIds.has(project.id)) {
          await studio.projects.openCopy(project.id);
          return studio.pages.notify('Ваши правки открыты здесь как копия.');
        }
        // Read before the opening, which closes the session. Without a session both are undefined,
        // and `endConflict` does nothing.
        const { isLockedOut, status } = session?.getSnapshot() ?? {};
        // The copy has the edits that don't fit, or that nobody lets in. Kept beside it, they would only ask for another one.
        const endConflict = async () => {
          if (status !== 'conflict' && !isLockedOut) return;
          await session?.acceptServer().catch((failure) => console.warn('The conflict will show again:', failure));
        };
        // `onKept` runs when the device has the copy and the session is still open, so the edits
        // exist twice before the server's state is accepted.
        await studio.projects.openProject(project, { asCopy: true, onKept: endConflict });
        // Not reached when the opening fails, so the session keeps what it has.
        if (isLockedOut) await session?.forget();
        studio.pages.notify('Это ваша копия. Совместные проекты открываются с главной страницы.');
      }),
    onPublish: (project) => studio.projects.publishTemplate(project),
    onImport: () => studio.imports.chooseFile('project'),
    onImportFigma: () => studio.imports.chooseFile('figma'),
    onOpenDesigns: () => studio.pages.goTo('design'),
    notify: (text) => studio.pages.notify(text),
    onClose() {
      // The editor saved its project before it asked to be closed.
      const session = studio.state.openWork?.session;
      // This clears `openWork`, so the session is taken from it first. The editor goes before the
      // session closes, since a closing session takes no more edits.
      studio.projects.leaveSaved();
      attempt(studio, () => session?.close());
    },
  };
}
