import {
  type AnimationProject,
  type Layer,
  layerOutline,
  layerPointToParent,
  layerPoseAt,
  projectLimits,
  storeCompositionView,
  timeOfEdit,
  withPoints,
} from '#animation/document';
import type { Vector } from '#basics';
import { translate } from '#platform';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { changeLayer } from '../../document/Edit';
import type { Editor } from '../../Editor';
import { findEditableLayer } from '../../layers/findLayer';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { dragVertex } from '../drags/dragPoint';
import { convertShapeToPath } from './convertShapeToPath';
import { inkOn, lineInk, shapeInk } from './inkOn';
import { pathLayerAround } from './pathLayerAround';

/** The path that is being drawn, and the points of one that is there. */
export const createPathEdits = (editor: Editor) => ({
  /** Whether a path is being drawn and nothing else was done since its last point. */
  isPointLast(): boolean {
    const { penPoints, stepsDone } = editor.state;
    const last = penPoints.at(-1);
    return last !== undefined && (last.afterStep ?? stepsDone) >= stepsDone;
  },

  /** Takes back the last point of the path that is being drawn, or the stroke that is still in the hand. */
  takeBackPoint(): void {
    const { penPoints, undonePoints, stepsDone } = editor.state;
    const last = penPoints.at(-1);
    if (!last) return;
    editor.document.endEditorGestures();
    // A stroke that was in the hand has gone with it.
    if (last.afterStep !== undefined)
      editor.store.setState({
        penPoints: penPoints.slice(0, -1),
        undonePoints: [...undonePoints, { ...last, afterStep: stepsDone }],
      });
  },

  /** Sets the point again that was taken back last, unless another step was undone since. Tells whether there was one. */
  bringBackPoint(): boolean {
    const { penPoints, undonePoints, stepsDone } = editor.state;
    const last = undonePoints.at(-1);
    if (last?.afterStep !== stepsDone) return false;
    editor.document.endEditorGestures();
    editor.store.setState({ penPoints: [...penPoints, last], undonePoints: undonePoints.slice(0, -1) });
    return true;
  },

  /** Makes the drawn path a layer, and shows its points and its colours. */
  finishPenPath(closed = true): void {
    if (editor.state.penPoints.length < (closed ? 3 : 2))
      editor.screen.notify(closed ? 'Для замкнутой фигуры нужно не меньше трёх точек' : 'Добавьте хотя бы две точки');
    else if (addDrawnPath(editor, closed)) {
      editor.store.setState({ tool: 'nodes' });
      editor.screen.revealPropertySection('fill');
    }
  },

  /** Keeps what the pen has drawn as a line, beside what is selected by now. */
  keepDrawnPath(): void {
    const { penPoints, selectedLayerId, selectedLayerIds, selectedKeys, isReadOnly } = editor.state;
    if (penPoints.length < 2 || isReadOnly) return;
    addDrawnPath(editor, false);
    if (selectedLayerId) editor.store.setState({ selectedLayerId, selectedLayerIds, selectedKeys });
  },

  /** The project as it would be if the path that is being drawn were a line. */
  projectWithDrawnPath(): AnimationProject {
    const { project, view, compositionId, penPoints } = editor.state;
    if (penPoints.length < 2 || view.layers.length >= projectLimits.layers) return project;
    const layers = [...view.layers, drawnPath(editor.state, false)];
    return storeCompositionView(project, { ...view, layers, updatedAt: timeOfEdit(view) }, compositionId);
  },

  /** Leaves the tool that draws, and the drawn path as a line. */
  leaveDrawing(): void {
    const { penPoints, isReadOnly } = editor.state;
    // What the project has no room for stays in the hand, where it can be made shorter.
    if (penPoints.length > 1 && !isReadOnly && !addDrawnPath(editor, false)) return;
    editor.screen.chooseTool('select');
  },

  /** Gives up the path that is being drawn. */
  dropDrawnPath(): void {
    editor.store.setState({ penPoints: [] });
    editor.screen.chooseTool('select');
  },

  /**
   * Shows the points of the selected layer, which becomes a path when it is a plain shape. An instance opens its composition instead,
   * and a picture can be replaced.
   */
  editLayerPoints(): void {
    const { document, screen, store } = editor;
    document.revertPanelEdits();
    const layer = selectedLayerOf(editor.state);
    const refusal = refusalFor(layer);
    if (!layer || refusal) screen.notify(refusal);
    else if (layer.compositionId) document.openComposition(layer.compositionId);
    else if (layer.image) {
      if (document.mayEdit()) editor.services.chooseFiles('replacement');
    } else if (
      layer.kind === 'path' ||
      document.edit({ label: 'Изменение слоя', change: changeLayer(layer.id, convertShapeToPath) })
    )
      store.setState({ tool: 'nodes', activePanel: 'timeline', selectedPointIndex: null, playing: false });
  },

  /** Moves it as a drag of so many units does. */
  moveSelectedPoint([right, down]: Vector): void {
    const { state, document } = editor;
    const layer = findEditableLayer(editor, state.selectedLayerId);
    const index = state.selectedPointIndex;
    if (layer?.kind !== 'path' || index === null) return;
    const pose = layerPoseAt(layer, state.time);
    const [x, y] = layerPointToParent(pose, layerOutline(pose).v[index]);
    const [moved = layer] = dragVertex({ layer, pose, index, target: [x + right, y + down] });
    document.edit({ label: 'Изменение слоя', change: changeLayer(layer.id, () => moved) });
  },

  /** The other points stay where they are drawn. */
  deleteSelectedPoint(): void {
    const { state, document, screen } = editor;
    const layer = findEditableLayer(editor, state.selectedLayerId);
    const point = state.selectedPointIndex;
    if (layer?.kind !== 'path' || point === null) return;
    if (layer.points.length <= (layer.closed ? 3 : 2)) {
      screen.notify('В контуре должно остаться достаточно точек');
      return;
    }
    const points = layer.points.toSpliced(point, 1);
    const change = changeLayer(layer.id, (path) => withPoints(path, points));
    document.edit({ label: 'Удаление точки', change, selection: { selectedPointIndex: null } });
  },
});

function addDrawnPath({ store, layers, state }: Editor, closed: boolean): boolean {
  const isAdded = layers.appendLayer(drawnPath(state, closed));
  if (isAdded) store.setState({ penPoints: [] });
  return isAdded;
}

function drawnPath({ penPoints, penGround, view }: AnimationEditorState, closed: boolean): Layer {
  const look = closed
    ? { fill: inkOn(penGround, shapeInk), stroke: 'none', strokeWidth: 0 }
    : { fill: 'none', stroke: inkOn(penGround, lineInk), strokeWidth: 4 };
  const name = translate('Контур {v0}', { v0: view.layers.length + 1 });
  const points = penPoints.map(({ afterStep: _, ...point }) => point);
  return pathLayerAround(points, view, 1, { ...look, name, closed });
}

function refusalFor(layer: Layer | undefined): string {
  if (!layer) return 'Выберите фигуру для редактирования точек';
  if (layer.locked) return 'Разблокируйте слой для редактирования точек';
  if (layer.svg) return 'Этот SVG сохранён целиком. Анимируйте положение, размер, поворот и прозрачность слоя.';
  const isPlain = !layer.image && !layer.compositionId;
  if (isPlain && layer.kind === 'rectangle' && layer.tracks.cornerRadius?.length)
    return 'У фигуры есть ключи скругления. Для редактирования контура сначала удалите эту анимацию.';
  return '';
}
