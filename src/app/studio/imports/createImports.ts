import type { AnimationProject } from '#animation/document';
import { translate } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { checkFileSize } from './checkFileSize';
import type { FileChooser } from './chosenFiles';
import { createFigmaImports } from './createFigmaImports';
import { openFiles } from './openFiles';

export type Imports = ReturnType<typeof createImports>;

/** All operations but `importAfterEffects` show failures. */
export function createImports(studio: Studio) {
  const { store, rooms } = studio;
  let lastDrop: Promise<unknown> = Promise.resolve();
  /** What was said of earlier files doesn't concern those that come now. */
  const forgetNotice = () => store.setState({ notice: '' });
  const choosers = new Map<FileChooser, { click(): void }>();

  return {
    ...createFigmaImports(studio),

    /** Ties a hidden file input to its purpose; made for `ref`. The result unties it. */
    registerChooser(kind: FileChooser, input: { click(): void } | null): () => void {
      if (input) choosers.set(kind, input);
      return () => choosers.delete(kind);
    },
    chooseFile: (kind: FileChooser) => choosers.get(kind)?.click(),

    importProjectFile: (...files: File[]) =>
      attempt(studio, async () => {
        if (!files.length) return;
        forgetNotice();
        // It would lie above what opens.
        studio.pages.closeOverlay('settingsDetail');
        await openFiles(studio, files);
      }),
    /** Opens files one after another. Those that come meanwhile wait for their turn. */
    openDropped(files: readonly File[]): void {
      forgetNotice();
      lastDrop = lastDrop.then(() => attempt(studio, () => openFiles(studio, files)));
    },
    /** Saves a sticker from outside again, compressed as far as Telegram's rules allow. */
    optimizeTgsFile: (file?: File) =>
      attempt(studio, async () => {
        if (!file) return;
        store.setState({ isOptimizingSticker: true });
        try {
          checkFileSize(file, 2_000_000, 'Файл больше 2 МБ.');
          const { optimizeExternalTgs } = await rooms.load('formats');
          const { bytes, report } = await optimizeExternalTgs(new Uint8Array(await file.arrayBuffer()));
          const sticker = new Blob([bytes], { type: 'application/x-tgsticker' });
          await studio.services.host.saveBlob(sticker, `${file.name.replace(/\.tgs$/i, '')}-optimized.tgs`);
          const size = (bytes.byteLength / 1024).toFixed(1);
          studio.pages.notify(translate('Оптимизировано: {v0} КБ. {v1}', { v0: size, v1: report.warnings.join(' ') }));
        } finally {
          store.setState({ isOptimizingSticker: false });
        }
      }),
    /** Opens what the After Effects sheet made of its file, which shows the failures. */
    async importAfterEffects(project: AnimationProject): Promise<void> {
      const { aepImport } = studio.state.overlays;
      if (!aepImport) return;
      await studio.projects.openProject(project, { context: aepImport.context });
      studio.pages.closeOverlay('aepImport');
      studio.pages.notify('Композиция After Effects открыта как новый проект.');
    },
  };
}
