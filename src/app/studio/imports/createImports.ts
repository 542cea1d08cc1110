import { attempt } from '../failures';
import type { FileChooser, ImportOperations, Studio } from '../Studio';
import { acceptedNames } from './acceptedNames';
import { addUiKit, createFromFigmaReview, importFigmaFile } from './figmaImports';
import { importProjectFile } from './importProjectFile';
import { optimizeTgsFile } from './optimizeTgsFile';

export function createImports(studio: Studio): ImportOperations {
  const choosers = new Map<FileChooser, { click(): void }>();
  return {
    registerChooser(kind, input) {
      if (input) choosers.set(kind, input);
      return () => choosers.delete(kind);
    },
    chooseFile: (kind) => choosers.get(kind)?.click(),
    acceptedNames: (kind) => acceptedNames(studio.rooms, kind),
    importProjectFile: (file) => attempt(studio, () => file && importProjectFile(studio, file)),
    optimizeTgsFile: (file) => attempt(studio, () => file && optimizeTgsFile(studio, file)),
    importFigmaFile: (file) => attempt(studio, () => file && importFigmaFile(studio, file)),
    addUiKit: (text) => attempt(studio, () => addUiKit(studio, text)),
    createFromFigmaReview: () => attempt(studio, () => createFromFigmaReview(studio)),
    async importAfterEffects(project) {
      const { aepImport } = studio.state.overlays;
      if (!aepImport) return;
      await studio.projects.openProject(project, { context: aepImport.context });
      studio.pages.closeOverlay('aepImport');
      studio.pages.notify('Композиция After Effects открыта как новый проект.');
    },
  };
}
