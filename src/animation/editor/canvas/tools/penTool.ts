import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { PenNibIcon } from '@phosphor-icons/react/dist/csr/PenNib';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate, translateCount } from '#platform';
import type { Editor } from '../../Editor';
import { appendLayer } from '../appendLayer';
import { pathLayerAround } from '../paths/pathLayerAround';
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
      length ? translateCount(length, 'points') : translate('Касание — точка · потяните — кривая'),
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
        run: ({ screen }) => screen.chooseTool('select'),
      },
    ],
  },
  /** Adds a point to the path, or closes it when the pointer is on the first one. */
  press(editor, event) {
    const { penPoints, zoom } = editor.state;
    const [x, y] = editor.view.pointAt(event);
    const [first] = penPoints;
    if (penPoints.length >= 3 && Math.hypot(x - first.x, y - first.y) <= closingReach / zoom) finishPenPath(editor);
    else {
      editor.canvas.beginCanvasGesture(event, 'draw');
      editor.store.setState({ penPoints: [...penPoints, { x, y, inX: 0, inY: 0, outX: 0, outY: 0 }] });
    }
  },
  /** Makes the pressed point a smooth one: its tangents follow the pointer to both sides. */
  move({ store }, [x, y], [startX, startY]) {
    const [outX, outY] = [x - startX, y - startY];
    store.setState(({ penPoints }) => ({
      penPoints: penPoints.map((point, k) =>
        k === penPoints.length - 1 ? { ...point, outX, outY, inX: -outX, inY: -outY } : point,
      ),
    }));
  },
};

/** Makes the drawn path a layer and shows its points. */
export function finishPenPath(editor: Editor, closed = true): void {
  const { penPoints, view } = editor.state;
  if (penPoints.length < (closed ? 3 : 2)) {
    editor.screen.notify(closed ? 'Для замкнутой фигуры нужно не меньше трёх точек' : 'Добавьте хотя бы две точки');
    return;
  }
  const look = closed
    ? { fill: '#7256f2', stroke: 'none', strokeWidth: 0 }
    : { fill: 'none', stroke: '#008bff', strokeWidth: 4 };
  const name = translate('Контур {v0}', { v0: view.layers.length + 1 });
  if (!appendLayer(editor, pathLayerAround(penPoints, view, 1, { ...look, name, closed }))) return;
  editor.store.setState({ penPoints: [], tool: 'nodes', activePanel: 'properties' });
}

/** Composition units at zoom 1. */
const closingReach = 15;
