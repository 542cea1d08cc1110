import type { Editor } from '../Editor';
import { createCanvasDrags } from './createCanvasDrags';
import { createPathEdits } from './paths/createPathEdits';
import { chooseDrawing } from './strokes/chooseDrawing';
import type { FindLayer } from './tools/CanvasTool';
import { canvasTools, workingTool } from './tools/canvasTools';

export type Canvas = ReturnType<typeof createCanvas>;

/** What the tools do with the canvas: transforms, points, paths and strokes. */
export function createCanvas(editor: Editor) {
  const drags = createCanvasDrags(editor);
  const pathEdits = createPathEdits(editor);

  // Strokes make one drawing, and whoever is done with it means all of it, but for those who choose something as they leave.
  editor.store.subscribe((state, before) => {
    if (workingTool(state) === workingTool(before) || !state.drawnStrokes.length) return;
    const { selectedLayerId, selectedLayerIds } = before;
    if (state.selectedLayerId === selectedLayerId && state.selectedLayerIds === selectedLayerIds) chooseDrawing(editor);
    editor.store.setState({ drawnStrokes: [] });
  });

  // A path that is being drawn doesn't outlive its tool; whoever only turns to something else has it as a line.
  editor.store.subscribe((state, before) => {
    if (workingTool(state) === workingTool(before) || !(state.penPoints.length || state.undonePoints.length)) return;
    if (workingTool(before) === 'pen' && state.compositionId === before.compositionId) pathEdits.keepDrawnPath();
    editor.store.setState({ penPoints: [], undonePoints: [] });
  });

  return {
    ...drags,
    ...pathEdits,

    /**
     * The pointer goes down, and the chosen tool answers. It asks `layerUnder` when it matters whether a layer lies there, `layerBeside` for one that
     * a click only just misses, and `colorUnder` for what shows.
     */
    press(
      event: PointerEvent,
      layerUnder: FindLayer,
      { layerBeside = () => undefined, colorUnder = () => '' }: { layerBeside?: FindLayer; colorUnder?(): string } = {},
    ): void {
      const tool = canvasTools[editor.state.tool];
      if (tool.drawing && !drags.canBeginGesture(event)) return;
      if (tool.drawing && !editor.state.penPoints.length) editor.store.setState({ penGround: colorUnder() });
      tool.press(editor, event, layerUnder, layerBeside);
    },
  };
}
