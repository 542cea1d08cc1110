import type { AnimationEditorState } from '../../AnimationEditorState';
import type { CanvasTool, DrawingBar } from './CanvasTool';
import { freehandTool } from './freehandTool';
import { handTool } from './handTool';
import { nodesTool } from './nodesTool';
import { penTool } from './penTool';
import { selectTool } from './selectTool';

const rows = { select: selectTool, nodes: nodesTool, freehand: freehandTool, pen: penTool, hand: handTool };

export type CanvasToolName = keyof typeof rows;

export const canvasTools: Readonly<Record<CanvasToolName, CanvasTool>> = rows;

/** The names of the tools that draw something new, as they are offered. */
export const drawingTools = (Object.keys(rows) as CanvasToolName[]).filter((name) => canvasTools[name].drawing);

/** The bar of the tool that draws now, also while the hand moves the view in between. */
export function drawingBarOf(state: AnimationEditorState): DrawingBar | undefined {
  return canvasTools[workingTool(state)].drawing;
}

/** The tool that is worked with: the hand only moves the view, and gives way to it again. */
export function workingTool({ tool, toolBehindHand }: AnimationEditorState): CanvasToolName {
  return tool === 'hand' ? toolBehindHand : tool;
}
