import type { Editor } from '../Editor';
import { selectAdded } from '../layers/selectAdded';
import type { ImportOperations } from './ImportOperations';
import { importFiles } from './importFiles';
import { importImages, replaceLayerImage } from './importImages';
import { importIntoView } from './importIntoView';
import { readSvg } from './readSvg';

export function createImports(editor: Editor): ImportOperations {
  return {
    importFiles: (files, point) => importFiles(editor, files, point),
    importImages: (files) => importImages(editor, files),
    replaceLayerImage: (layerId, file) => replaceLayerImage(editor, layerId, file),
    async importSvgText(text) {
      const { length } = editor.state.view.layers;
      if (await importIntoView(editor, (view) => readSvg(editor, text, view, false))) selectAdded(editor, length);
    },
    cancelImport: () => editor.store.setState({ importing: false }),
  };
}
