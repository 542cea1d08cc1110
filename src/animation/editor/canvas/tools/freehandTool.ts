/*
 * Collects the samples of a stroke in `penPoints`, the state that the pen uses, too, and turns
 * them into a path layer at the end. `press` sets the first sample, `move` adds those that lie far
 * enough apart, and `end` empties the list and notes the new layer in `drawnStrokes`.
 */
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { ScribbleIcon } from '@phosphor-icons/react/dist/csr/Scribble';
import { translate } from '#platform';
import { brushOf } from '../strokes/brushOf';
import { strokeToPathLayer } from '../strokes/strokeToPathLayer';
import { screenScale } from '../view/screenScale';
import type { CanvasTool } from './CanvasTool';

/** Draws by hand: each stroke becomes a layer of its own, and the tool stays for the next one. */
export const freehandTool: CanvasTool = {
  name: 'От руки',
  icon: ScribbleIcon,
  cursor: 'crosshair',
  drawing: {
    note: 'Свободный рисунок',
    hint: () => translate('Рисуйте пальцем · каждый штрих — вектор'),
    buttons: [{ label: 'Готово', icon: CheckIcon, isMain: true, run: ({ screen }) => screen.chooseTool('select') }],
  },
  press(editor, event) {
    if (!editor.layers.hasRoomForLayer()) return;
    const [x, y] = editor.view.newPointAt(event);
    editor.canvas.beginCanvasGesture(event, 'draw');
    editor.store.setState({ penPoints: [{ x, y }] });
  },
  drawsAtOnce: true,
  move({ store, state }, way) {
    const penPoints = [...state.penPoints];
    const step = leastStep / screenScale(state);
    for (const [x, y] of way) {
      // Measured from the last sample that was kept, so slow moves add up: of samples 0.3, 0.6 and
      // 0.9 pixels away, the third is kept.
      const last = penPoints.at(-1);
      const isNear = last && Math.hypot(x - last.x, y - last.y) < step;
      if (!isNear && penPoints.length < mostSamples) penPoints.push({ x, y });
    }
    if (penPoints.length > state.penPoints.length) store.setState({ penPoints });
  },
  end(editor, [x, y]) {
    const { view, penPoints, drawnStrokes } = editor.state;
    const brush = brushOf(editor.state);
    // The place of release is added however near it is, and also beyond `mostSamples`.
    const layer = strokeToPathLayer([...penPoints, { x, y }], view, brush, screenScale(editor.state));
    editor.store.setState({ penPoints: [] });
    // When no layer comes of the stroke, or it can't be appended, nothing is noted as drawn.
    if (!layer || !editor.layers.appendLayer(layer)) return;
    editor.store.setState({ drawnStrokes: [...drawnStrokes, { id: layer.id, ...(brush.ink && { ink: brush.ink }) }] });
  },
};

/** Pixels. */
const leastStep = 0.8;
const mostSamples = 6000;
