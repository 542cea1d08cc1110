import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import type { CanvasTool } from './CanvasTool';

/** Moves the points of the selected path, or all of it where none of them lies. */
export const nodesTool: CanvasTool = {
  name: 'Редактировать точки',
  icon: BezierCurveIcon,
  handles: 'points',
  choose: ({ canvas }) => canvas.editLayerPoints(),
  press(editor, event, layerUnder) {
    if (editor.canvas.pressHandle(event)) return;
    const layer = layerUnder();
    if (layer && layer.id === editor.state.selectedLayerId) {
      editor.canvas.beginCanvasGesture(event, 'move', layer);
      return;
    }
    // Whoever presses anything else is done with the points. Panels stay, so that the canvas keeps its size under the drag.
    editor.store.setState({ tool: 'select' });
    editor.canvas.press(event, () => layer);
  },
};
