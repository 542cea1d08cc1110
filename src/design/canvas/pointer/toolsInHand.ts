import type { Editor, EditorTool } from '#design/editor';
import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';
import { type DrawnType, startDraw } from '../drags/startDraw';
import { startPan } from '../drags/startPan';
import { startPencilDrag, startPenDrag } from '../drags/startPenDrag';
import { startText } from '../drags/startText';
import { penCursor } from './cursors';
import { pressSelect } from './pressSelect';

interface CanvasTool {
  readonly cursor: string;
  /** What the press takes in the hand. */
  press(editor: Editor, pointer: CanvasPointer): CanvasDrag | null;
  /** Only the view follows it: also on rulers and typed text, while the design is played, and amid a path of the pen. */
  readonly movesView?: true;
  /** Whoever uses no pointer presses Enter, which places a new layer. A line takes a hand. */
  readonly byKey?: CanvasTool['press'] | 'none';
}

/** What each tool does on the canvas. */
export const toolsInHand: Readonly<Record<EditorTool, CanvasTool>> = {
  SELECT: { cursor: 'default', press: pressSelect },
  HAND: { cursor: 'grab', press: startPan, movesView: true },
  FRAME: drawing('FRAME'),
  SECTION: drawing('SECTION'),
  RECTANGLE: drawing('RECTANGLE'),
  ELLIPSE: drawing('ELLIPSE'),
  LINE: drawing('LINE'),
  POLYGON: drawing('POLYGON'),
  STAR: drawing('STAR'),
  TEXT: { ...drawing('TEXT'), cursor: 'text', press: startText },
  PEN: { cursor: penCursor, press: startPenDrag, byKey: 'none' },
  PENCIL: { cursor: 'crosshair', press: startPencilDrag, byKey: 'none' },
  COMMENT: { cursor: 'crosshair', press: () => null },
};

function drawing(type: DrawnType): CanvasTool {
  const draw: CanvasTool['press'] = (editor, pointer) => startDraw(editor, type, pointer);
  return { cursor: 'crosshair', press: draw, byKey: draw };
}
