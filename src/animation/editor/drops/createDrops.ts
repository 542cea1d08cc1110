/*
 * Ties the ways of bringing things into a project to one editor. Most calls go straight to a
 * helper; pasted SVG also gets its new layers selected, and a moved row becomes an edit only if
 * the order has changed.
 */
import type { Editor } from '../Editor';
import type { DropOperations } from './DropOperations';
import { importDroppedFiles } from './importDroppedFiles';
import { importImages, replaceLayerImage } from './importImages';
import { importIntoView } from './importIntoView';
import { moveLayerRelative } from './moveLayerRelative';
import { readSvg } from './readSvg';
import { selectAdded } from './selectAdded';

export function createDrops(editor: Editor): DropOperations {
  const { document } = editor;
  return {
    importDroppedFiles: (files, point) => importDroppedFiles(editor, files, point),
    importImagesToComposition: (files) => importImages(editor, files),
    replaceLayerImage: (layerId, file) => replaceLayerImage(editor, layerId, file),
    async importSvgText(text) {
      // Taken before the import: `readSvg` appends its layers, so the old count is the index of
      // the first new one.
      const { length } = editor.state.view.layers;
      if (await importIntoView(editor, (view) => readSvg(editor, text, view, false))) selectAdded(editor, length);
    },
    moveLayerRelative(draggedId, targetId, before) {
      const { view } = editor.state;
      const layers = moveLayerRelative(view.layers, draggedId, targetId, before);
      // An unchanged order comes back as the same array, so comparing references is enough to
      // avoid an empty undo step.
      if (layers !== view.layers) document.commitEdit({ ...view, layers });
    },
  };
}
