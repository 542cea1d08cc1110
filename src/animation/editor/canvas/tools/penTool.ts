import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { PenNibIcon } from '@phosphor-icons/react/dist/csr/PenNib';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate, translateCount } from '#platform';
import { screenScale } from '../view/screenScale';
import type { CanvasTool } from './CanvasTool';

/** Draws a path point by point. */
export const penTool: CanvasTool = {
  name: 'Пером',
  icon: PenNibIcon,
  cursor: 'crosshair',
  dockItem: 'pen',
  drawing: {
    note: 'Точки и кривые',
    hint: ({ penPoints: { length } }) =>
      length
        ? translateCount(length, 'points')
        : translate('Касание — точка · потяните — кривая. Свободный рисунок: Фигуры → От руки'),
    buttons: [
      {
        label: 'Линия',
        isUsable: ({ penPoints }) => penPoints.length >= 2,
        run: ({ canvas }) => canvas.finishPenPath(false),
      },
      {
        label: 'Замкнуть',
        icon: CheckIcon,
        isMain: true,
        isUsable: ({ penPoints }) => penPoints.length >= 3,
        run: ({ canvas }) => canvas.finishPenPath(),
      },
      {
        label: 'Отменить рисование',
        icon: XIcon,
        isRound: true,
        run: ({ canvas }) => canvas.dropDrawnPath(),
      },
    ],
  },
  /** Adds a point to the path, or closes it when the pointer is on the first one. */
  press(editor, event) {
    const { penPoints, zoom } = editor.state;
    const reach = closingReach / Math.max(zoom, screenScale(editor.state));
    const [x, y] = editor.view.newPointAt(event);
    const [first] = penPoints;
    if (penPoints.length >= 3 && Math.hypot(x - first.x, y - first.y) <= reach) editor.canvas.finishPenPath();
    else if (penPoints.length || editor.layers.hasRoomForLayer()) {
      editor.canvas.beginCanvasGesture(event, 'draw');
      editor.store.setState({ penPoints: [...penPoints, { x, y, inX: 0, inY: 0, outX: 0, outY: 0 }] });
    }
  },
  /** Makes the pressed point a smooth one: its tangents follow the pointer to both sides. */
  move({ store }, way, [startX, startY]) {
    const [x, y] = way[way.length - 1];
    const [outX, outY] = [x - startX, y - startY];
    store.setState(({ penPoints }) => ({
      penPoints: penPoints.map((point, k) =>
        k === penPoints.length - 1 ? { ...point, outX, outY, inX: -outX, inY: -outY } : point,
      ),
    }));
  },
};

/** Composition units at zoom 1, and screen pixels at most: a small composition fills the canvas, too. */
const closingReach = 15;
