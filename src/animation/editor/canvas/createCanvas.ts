import type { Editor } from '../Editor';
import { beginCanvasGesture, canBegin } from './beginCanvasGesture';
import type { CanvasOperations } from './CanvasOperations';
import { cancelCanvasGesture } from './cancelCanvasGesture';
import { endCanvasGesture } from './endCanvasGesture';
import { deleteSelectedPoint } from './paths/deleteSelectedPoint';
import { editLayerPoints } from './paths/editLayerPoints';
import { finishPenPath, pressPen } from './paths/penPath';
import { pressHandle } from './pressHandle';
import { pressLayer } from './pressLayer';
import { updateCanvasGesture } from './updateCanvasGesture';

export function createCanvas(editor: Editor): CanvasOperations {
  return {
    beginCanvasGesture: (event, mode, layer, index) => beginCanvasGesture(editor, event, mode, layer, index),
    updateCanvasGesture: (event) => updateCanvasGesture(editor, event),
    endCanvasGesture: (event) => endCanvasGesture(editor, event),
    cancelCanvasGesture: (keepsPath) => cancelCanvasGesture(editor, keepsPath),
    pressHandle: (event) => pressHandle(editor, event),
    pressLayer: (event, layer) => pressLayer(editor, event, layer),
    startPenOrFreehand(event) {
      const { tool } = editor.state;
      if (!canBegin(editor, event)) return;
      if (tool === 'pen') pressPen(editor, event);
      if (tool !== 'freehand') return;
      const [x, y] = editor.view.pointAt(event);
      editor.store.setState({ penPoints: [{ x, y }] });
      beginCanvasGesture(editor, event, 'freehand');
    },
    finishPenPath: (closed) => finishPenPath(editor, closed),
    editLayerPoints: () => editLayerPoints(editor),
    deleteSelectedPoint: () => deleteSelectedPoint(editor),
  };
}
