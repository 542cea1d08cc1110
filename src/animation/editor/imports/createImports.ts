import { type Layer, layerBounds, layerPoseAt, offsetLayers, projectLimits } from '#animation/document';
import { boxAround, type Vector } from '#basics';
import { takeEach } from '#platform';
import type { Editor } from '../Editor';
import type { Kit } from '../EditorRooms';
import { goToLayers } from '../playback/goToLayers';
import { createImageImports } from './createImageImports';
import { importIntoView, untilImported } from './importIntoView';
import { insertComponents } from './insertComponents';
import { readFile } from './readFile';
import { readSvg } from './readSvg';

export type Imports = ReturnType<typeof createImports>;

/** Files that come into the open project as one undo step. All or nothing, but for pictures: those that can't come are named. */
export const createImports = (editor: Editor) => ({
  ...createImageImports(editor),

  /** Adds what the files hold around a point of the composition, by default the middle, each a little further down and to the right. */
  async importFiles(files: readonly File[], point?: Vector): Promise<void> {
    while (editor.state.importing) if (!(await untilImported(editor))) return;
    const { isReadOnly, view } = editor.state;
    if (isReadOnly || !files.length) return;
    if (files.length > 30) return editor.screen.notify('Добавляйте не больше 30 файлов за один раз.');
    const [x, y] = point ?? [view.width / 2, view.height / 2];
    editor.canvas.cancelCanvasGesture();
    const added = await importIntoView(editor, async (before, work) => {
      let next = before;
      const refused = await takeEach(files, async (file, place) => {
        const read = await readFile(editor, file, next, work);
        work.signal.throwIfAborted();
        const { length } = next.layers;
        if (read.layers.length > projectLimits.layers) throw new Error('В проекте может быть до 200 слоёв');
        const placed = centreLayers(read.layers.slice(length), [x + place * step, y + place * step]);
        next = { ...read, layers: [...read.layers.slice(0, length), ...placed] };
      });
      work.tell(refused);
      return next;
    });
    if (!added) return;
    editor.layers.selectAdded(added);
    goToLayers(editor, added);
  },

  async importSvgText(text: string): Promise<void> {
    const added = await importIntoView(editor, (view, work) => readSvg(editor, work, text, view, false));
    if (!added) return;
    editor.layers.selectAdded(added);
    editor.store.setState({ activePanel: 'timeline' });
  },

  insertComponents: (kit: Kit, ids: readonly string[], time: number) => insertComponents(editor, kit, ids, time),

  /** Ends the import that is running; the project stays as it is. */
  cancelImport: () => editor.store.setState({ importing: false }),
});

const step = 24;

function centreLayers(layers: readonly Layer[], [x, y]: Vector): Layer[] {
  const { minX, minY, maxX, maxY } = boxAround(layers.map((layer) => layerBounds(layerPoseAt(layer, 0))));
  return offsetLayers(layers, [x - (minX + maxX) / 2, y - (minY + maxY) / 2]);
}
