import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { createCanvasDrags } from './createCanvasDrags';
import { createPathEdits } from './paths/createPathEdits';
import { canvasTools, workingTool } from './tools/canvasTools';

export type Canvas = ReturnType<typeof createCanvas>;

/** What the tools do with the canvas: transforms, points, paths and strokes. */
export function createCanvas(editor: Editor) {
  const drags = createCanvasDrags(editor);

  // A path that is being drawn goes with its tool.
  editor.store.subscribe((state, before) => {
    if (state.penPoints.length && workingTool(state) !== workingTool(before)) editor.store.setState({ penPoints: [] });
  });

  return {
    ...drags,
    ...createPathEdits(editor),

    /** The pointer goes down, and the chosen tool answers. It asks `layerUnder` when it matters whether a layer lies there. */
    press(event: PointerEvent, layerUnder: () => Layer | undefined): void {
      const tool = canvasTools[editor.state.tool];
      if (!tool.drawing || drags.canBeginGesture(event)) tool.press(editor, event, layerUnder);
    },
  };
}
