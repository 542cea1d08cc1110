/*
 * Gives a random walk its acts on the canvas, with places and choices mostly drawn from the
 * walker's chance. Acts that press go through `onCanvas`, which calls the act's own press and then
 * has `drag` move and end the pointer. About 15 in 100 of these drags (0.3 × 0.5) stay open in
 * `walker.letGo`, so an act here must expect a gesture that is still under way.
 */
import { isLayerActiveAt, type Layer } from '#animation/document';
import type { CanvasMode } from '../../canvas/CanvasGesture';
import { selectionFrameOf } from '../../canvas/transform/selectionFrame';
import { isShort, middleOf } from '../../canvas/transform/spreadCorners';
import { isSessionClosed } from '../../collaboration/sessionState';
import { changeLayer } from '../../document/Edit';
import { canvasPointer } from '../canvasPointer';
import { type Act, anyLayer, drag, selectedLayer, type Walker } from './Walker';

/** Pointers on the canvas, and the tools that draw there. */
export const canvasActs: Record<string, Act> = {
  'drag a layer': (walker) =>
    onCanvas(walker, (pointer, x, y) => {
      const { editor, chance } = walker;
      const { time } = editor.state;
      // Without a visible layer at this time the press still happens, on bare canvas.
      const layer = anyLayer(walker, (other) => other.visible && isLayerActiveAt(other, time));
      pointer.press(x, y, layer, { shiftKey: chance.is(0.2) });
    }),
  'pull a handle': (walker) =>
    onCanvas(walker, (pointer, x, y) => {
      const { editor, chance } = walker;
      const layer = selectedLayer(walker);
      // Compared with false because there may be no frame: undefined skips the pull just as a
      // locked frame does.
      if (layer && selectionFrameOf(editor.state)?.isLocked === false)
        editor.canvas.beginCanvasGesture(
          pointer.down(x, y),
          chance.pick<CanvasMode>(['scale', 'side', 'rotate']),
          layer,
          chance.whole(0, 3),
        );
    }),
  'shrink a layer': ({ editor, chance }) =>
    editor.values.setSelectedLayerValues({ width: chance.number(1, 30), height: chance.number(1, 30) }),
  'move a small layer': (walker) =>
    onCanvas(walker, (pointer) => {
      const { editor, chance } = walker;
      const frame = selectionFrameOf(editor.state);
      const [start, right, below, end] = frame?.corners ?? [];
      const isFree = !editor.document.isGestureOpen() && !editor.view.isViewGestureOpen() && !isSessionClosed(editor);
      // The error below is fair only if nothing else can claim the press, so anything open, closed
      // or locked ends the act here. Without a frame the corners are undefined, and `!frame` has
      // to stop before `isShort` gets them.
      if (!isFree || !frame || frame.isLocked || !isShort(start, right) || !isShort(start, below)) return;
      const [x, y] = middleOf(start, end);
      // Higher up, the handle that turns it lies on it; and nobody can press outside the canvas.
      if (x < 0 || x > 512 || y < 100 || y > 512) return;
      editor.screen.chooseTool('select');
      // No layer is named under the pointer, so the selection alone has to make this a move, even
      // up to 7 pixels off the middle on each axis.
      pointer.press(x + chance.number(-7, 7), y + chance.number(-7, 7));
      if (editor.openEdits.canvas?.mode !== 'move') throw new Error('A press on a small layer doesn’t move it.');
    }),
  'show the points': ({ editor }) => editor.canvas.editLayerPoints(),
  'pull a point': (walker) =>
    onCanvas(walker, (pointer, x, y) => {
      const { editor, chance } = walker;
      const layer = pathLayer(walker);
      if (!layer) return;
      if (layer !== selectedLayer(walker)) editor.layers.selectLayer(layer.id);
      const selectedPointIndex = chance.whole(0, layer.points.length - 1);
      // Set after the selection, so that this tool and point are what holds when the gesture
      // begins.
      editor.store.setState({ tool: 'nodes', selectedPointIndex });
      // The point itself is listed twice, to be pulled as often as both its handles together.
      const mode = chance.pick<CanvasMode>(['node', 'node', 'in', 'out']);
      editor.canvas.beginCanvasGesture(pointer.down(x, y), mode, layer, selectedPointIndex);
    }),
  'delete a point': ({ editor }) => editor.canvas.deleteSelectedPoint(),
  'close or bend the path'(walker) {
    const { editor, chance } = walker;
    const { selectedPointIndex } = editor.state;
    const layer = pathLayer(walker);
    if (!layer) return;
    // Goes to the selected point only. When none is selected, no index matches and the points keep
    // their values.
    const bent = { inX: -25, inY: 0, outX: 25, outY: 0 };
    editor.document.edit({
      label: 'Изменение слоя',
      change: changeLayer(layer.id, (now) =>
        chance.is(0.5)
          ? { ...now, closed: !now.closed }
          : {
              ...now,
              points: now.points.map((point, k) => (k === selectedPointIndex ? { ...point, ...bent } : point)),
            },
      ),
    });
  },
  'draw with the pen'(walker) {
    const { editor, chance } = walker;
    editor.screen.chooseTool('pen');
    // Each press has moves and an end of its own, and the last may stay in the hand. The path is
    // finished only with no gesture open, and even then 4 times in 10 it is left for later acts.
    for (let count = chance.whole(1, 5); count > 0; count--) onCanvas(walker, (pointer, x, y) => pointer.press(x, y));
    if (!editor.document.isGestureOpen() && chance.is(0.6)) editor.canvas.finishPenPath(chance.is(0.5));
  },
  'draw freehand'(walker) {
    walker.editor.screen.chooseTool('freehand');
    onCanvas(walker, (pointer, x, y) => pointer.press(x, y));
  },
  'choose with a frame': (walker) =>
    onCanvas(walker, (pointer, x, y) => walker.editor.view.beginMarquee(pointer.down(x, y))),
  'zoom and choose a tool'({ editor, chance }) {
    editor.view.stepZoom(chance.pick(['in', 'out', 'reset']));
    editor.view.fitView(chance.pick(['composition', 'selection', 'layers']));
    editor.screen.chooseTool(chance.pick(['select', 'hand', 'nodes']));
  },
};

/** The selected path, or another when none is selected. */
function pathLayer(walker: Walker): Layer | undefined {
  // A path without points is passed over, since an index is drawn from 0 to the last point.
  const isPath = ({ kind, points }: Layer) => kind === 'path' && points.length > 0;
  const layer = selectedLayer(walker);
  return layer && isPath(layer) ? layer : anyLayer(walker, isPath);
}

/** Presses the pointer somewhere, moves it about, and lifts or loses it. */
function onCanvas(
  walker: Walker,
  press: (pointer: ReturnType<typeof canvasPointer>, x: number, y: number) => unknown,
): void {
  const { editor, chance } = walker;
  const pointer = canvasPointer(editor);
  // Both endings read these when they run, so the pointer is lifted where the last move left it,
  // even when `drag` keeps the ending for later.
  let [x, y] = [chance.number(0, 512), chance.number(0, 512)];
  press(pointer, x, y);
  const move = () => {
    // Also out of the window, which keeps sending where the pointer is.
    [x, y] = chance.is(0.9) ? [chance.number(0, 512), chance.number(0, 512)] : [chance.wild(-9999, 9999), y];
    pointer.move(x, y, { shiftKey: chance.is(0.2), altKey: chance.is(0.2) });
  };
  drag(
    walker,
    move,
    () => pointer.end(x, y),
    () => pointer.end(x, y, 'pointercancel'),
  );
}
