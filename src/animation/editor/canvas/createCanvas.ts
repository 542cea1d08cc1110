import type { Editor } from '../Editor';
import { beginCanvasGesture, canBegin } from './beginCanvasGesture';
import type { CanvasOperations } from './CanvasOperations';
import { cancelCanvasGesture } from './cancelCanvasGesture';
import { endCanvasGesture } from './endCanvasGesture';
import { deleteSelectedPoint } from './paths/deleteSelectedPoint';
import { editLayerPoints } from './paths/editLayerPoints';
import { takeBackPoint } from './paths/takeBackPoint';
import { pressHandle } from './pressHandle';
import { canvasTools, workingTool } from './tools/canvasTools';
import { finishPenPath } from './tools/penTool';
import { updateCanvasGesture } from './updateCanvasGesture';

export function createCanvas(editor: Editor): CanvasOperations {
  // A path that is being drawn goes with its tool.
  editor.store.subscribe((state, before) => {
    if (state.penPoints.length && workingTool(state) !== workingTool(before)) editor.store.setState({ penPoints: [] });
  });
  return {
    press(event, layerUnder) {
      const tool = canvasTools[editor.state.tool];
      if (!tool.drawing || canBegin(editor, event)) tool.press(editor, event, layerUnder);
    },
    pressHandle: (event) => pressHandle(editor, event),
    beginCanvasGesture: (event, mode, layer, index) => beginCanvasGesture(editor, event, mode, layer, index),
    updateCanvasGesture: (event) => updateCanvasGesture(editor, event),
    endCanvasGesture: (event) => endCanvasGesture(editor, event),
    cancelCanvasGesture: () => cancelCanvasGesture(editor),
    takeBackPoint: () => takeBackPoint(editor),
    finishPenPath: (closed) => finishPenPath(editor, closed),
    editLayerPoints: () => editLayerPoints(editor),
    deleteSelectedPoint: () => deleteSelectedPoint(editor),
  };
}
