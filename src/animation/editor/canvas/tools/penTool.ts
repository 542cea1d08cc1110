import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { PenNibIcon } from '@phosphor-icons/react/dist/csr/PenNib';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { inEighths, type Vector } from '#basics';
import { translate, translateCount } from '#platform';
import type { PenPoint } from '../paths/PenPoint';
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
  /** Adds a point to the path, or closes it when the pointer is on the first one. Shift holds the way from the last one in steps of 45°. */
  press(editor, event) {
    const { penPoints, stepsDone, zoom } = editor.state;
    const reach = closingReach / Math.max(zoom, screenScale(editor.state));
    const place = editor.view.newPointAt(event);
    const last = penPoints.at(-1);
    const [x, y] = last && event.shiftKey ? inEighths([last.x, last.y], place) : place;
    const [first] = penPoints;
    const isOnFirst = ([toX, toY]: Vector) => Math.hypot(toX - first.x, toY - first.y) <= reach;
    if (penPoints.length >= 3 && (isOnFirst(place) || isOnFirst([x, y]))) editor.canvas.finishPenPath();
    else if (penPoints.length || editor.layers.hasRoomForLayer()) {
      editor.canvas.beginCanvasGesture(event, 'draw');
      const point: PenPoint = { x, y, inX: 0, inY: 0, outX: 0, outY: 0, afterStep: stepsDone };
      editor.store.setState({ penPoints: [...penPoints, point], undonePoints: [] });
    }
  },
  /** Pulls a tangent out of the pressed point, and the other one to the opposite side. Alt leaves that as it is, Shift goes in steps of 45°. */
  move({ store, state }, way, start, { altKey, shiftKey }) {
    const pointer = way[way.length - 1];
    const [x, y] = shiftKey ? inEighths(start, pointer) : pointer;
    const [outX, outY] = [x - start[0], y - start[1]];
    const opposite = altKey ? {} : { inX: -outX, inY: -outY };
    const point = { ...state.penPoints[state.penPoints.length - 1], outX, outY, ...opposite };
    store.setState({ penPoints: [...state.penPoints.slice(0, -1), point] });
  },
};

/** Composition units at zoom 1, and screen pixels at most: a small composition fills the canvas, too. */
const closingReach = 15;
