import { fire } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { checkFileSize } from './checkFileSize';

export const createFigmaImports = (studio: Studio) => ({
  /** Takes a UI kit, or a design from Figma that the user then reviews. */
  importFigmaFile: (file?: File) =>
    attempt(studio, async () => {
      if (!file) return;
      checkFileSize(file, 4_000_000, 'Файл больше 4 МБ. Разделите дизайн на части.');
      const text = await file.text();
      await (isUiKit(readJson(text)) ? keepUiKit(studio, text) : reviewFigmaTransfer(studio, text));
    }),
  /** Opens the reviewed design as a new project. */
  createFromFigmaReview: () =>
    attempt(studio, async () => {
      const { pages, projects, state } = studio;
      const review = state.overlays.figmaReview;
      if (!review || review.isSaving) return;
      pages.openOverlay('figmaReview', { ...review, isSaving: true });
      try {
        await projects.openProject(review.project);
      } catch (failure) {
        pages.openOverlay('figmaReview', review);
        throw failure;
      }
      pages.closeOverlay('figmaReview');
      pages.notify('Фрейм Figma открыт как новый проект. Векторные слои можно редактировать и анимировать.');
    }),
});

/** Keeps a UI kit on the device and shows where its components are. */
export async function keepUiKit(studio: Studio, text: string): Promise<void> {
  const { saveUiKit } = await studio.rooms.load('designLibrary');
  await saveUiKit(text);
  if (studio.state.openWork) fire(studio.services.surroundings.events, 'brindlarc-open-kits');
  else {
    studio.store.setState({ communitySection: 'kits', communityTab: 'yours' });
    await studio.pages.showPage('community');
  }
  studio.pages.notify('UI Kit добавлен на устройство. Откройте набор и выберите компоненты.');
}

export async function reviewFigmaTransfer(studio: Studio, text: string): Promise<void> {
  const { figmaTransferToProject } = await studio.rooms.load('designLibrary');
  const review = await figmaTransferToProject(text);
  studio.pages.openOverlay('figmaReview', { ...review, isSaving: false });
}

export function isUiKit({ format }: Record<string, unknown>): boolean {
  return format === 'frestovane-kit';
}

/** The fields of a JSON object; none for any other text, about which the reader of that kind of file says what is wrong. */
export function readJson(text: string): Record<string, unknown> {
  try {
    const content: unknown = JSON.parse(text);
    return typeof content === 'object' && content !== null ? { ...content } : {};
  } catch {
    return {};
  }
}
