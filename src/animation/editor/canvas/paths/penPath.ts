import type { Vector } from '#animation/document';
import { translate } from '#platform';
import type { Editor } from '../../Editor';
import { appendLayer } from '../appendLayer';
import { beginCanvasGesture } from '../beginCanvasGesture';
import type { CanvasGesture } from '../CanvasGesture';
import { pathLayerAround } from './pathLayerAround';

/** Adds a point to the path, or closes it when the pointer is on the first one. */
export function pressPen(editor: Editor, event: PointerEvent): void {
  const { penPoints, zoom } = editor.state;
  const [x, y] = editor.view.pointAt(event);
  const [first] = penPoints;
  if (penPoints.length >= 3 && Math.hypot(x - first.x, y - first.y) <= closingReach / zoom) finishPenPath(editor);
  else {
    editor.store.setState({ penPoints: [...penPoints, { x, y, inX: 0, inY: 0, outX: 0, outY: 0 }] });
    beginCanvasGesture(editor, event, 'pen', null, penPoints.length);
  }
}

/** Makes the pressed point a smooth one: its tangents follow the pointer to both sides. */
export function pullPenTangents({ state, store }: Editor, { start, index }: CanvasGesture, [x, y]: Vector): void {
  const [outX, outY] = [x - start[0], y - start[1]];
  const point = { ...state.penPoints[index], outX, outY, inX: -outX, inY: -outY };
  store.setState({ penPoints: state.penPoints.with(index, point) });
}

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
