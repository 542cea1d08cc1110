import {
  type AnimationProject,
  type Layer,
  largestArtworkPicture,
  replacePicture,
  showsOnePicture,
} from '#animation/document';
import { recognizeFile, takeEach, translate, withTexts } from '#platform';
import type { Editor } from '../Editor';
import { startOfNew } from '../playback/startOfNew';
import { importIntoView } from './importIntoView';

export const createImageImports = (editor: Editor) => ({
  /** Adds a layer for each picture in the middle of the composition, from the current time on. */
  async importImages(files: readonly File[]): Promise<void> {
    const { isReadOnly, importing } = editor.state;
    if (isReadOnly || importing || !files.length) return;
    if (files.length > 25) return editor.screen.notify('Выберите не более 25 изображений за один раз.');
    let refused = '';
    const added = await importIntoView(editor, async (before, { signal, onProgress }) => {
      let next = before;
      refused = await takeEach(files, async (file, place) => {
        const layer = await readImage(editor, file, next);
        signal.throwIfAborted();
        next = { ...next, layers: [...next.layers, layer] };
        onProgress(place + 1, files.length);
      });
      return next;
    });
    if (!added) return;
    showImage(editor, added[0].id);
    const news = translate('Изображений добавлено: {v0}', { v0: added.length });
    editor.screen.notify(refused ? `${news}. ${refused}` : news);
  },

  /** Puts another picture in the place of the only one that a layer shows; effects and keys stay. */
  async replaceLayerImage(layerId: string, file: File): Promise<void> {
    const { isReadOnly, importing } = editor.state;
    if (isReadOnly || importing) return;
    const isReplaced = await importIntoView(editor, async (view) => {
      const target = view.layers.find(({ id }) => id === layerId);
      if (!target || target.locked || !showsOnePicture(target, view))
        throw new Error('Сначала выберите незаблокированный слой');
      const { image } = await readImage(editor, file, view, target.image ? {} : { mostBytes: largestArtworkPicture });
      return image ? replacePicture(view, layerId, image) : view;
    });
    if (!isReplaced) return;
    showImage(editor, layerId);
    editor.screen.notify('Изображение заменено. Ключи сохранены.');
  },
});

/** A layer with the file's picture. Whether the project has room for it is asked once, of all that comes along. */
export async function readImage(
  { state }: Editor,
  file: File,
  view: AnimationProject,
  limits: { mostBytes?: number } = {},
): Promise<Layer> {
  // Knows for some kinds of photos what helps.
  await recognizeFile(file);
  const { importImageLayer } = await withTexts(import('#animation/formats'));
  return importImageLayer(file, view, {
    ...limits,
    time: startOfNew(state),
    budgetProject: { ...view, layers: [], compositions: [] },
  });
}

function showImage({ store }: Editor, selectedLayerId: string): void {
  store.setState({
    selectedLayerId,
    selectedLayerIds: null,
    selectedKeys: [],
    tool: 'select',
    activePanel: 'timeline',
  });
}
