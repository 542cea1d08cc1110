import type { Editor } from '../../Editor';
import { type CanvasToolName, canvasTools } from './canvasTools';

/** Takes up a tool, with the timeline below it. Whoever begins to draw leaves the selection and the shapes that were offered. */
export function chooseTool(editor: Editor, tool: CanvasToolName): void {
  const { choose, drawing } = canvasTools[tool];
  editor.canvas.cancelCanvasGesture();
  if (choose) choose(editor);
  else editor.store.setState({ tool, activePanel: 'timeline' });
  if (!drawing) return;
  editor.store.setState(({ openSheet }) => ({
    openSheet: openSheet === 'shapes' ? null : openSheet,
    playing: false,
    selectedLayerId: null,
    selectedLayerIds: null,
    selectedKeys: [],
  }));
}
