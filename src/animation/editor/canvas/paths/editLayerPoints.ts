/*
 * Leads from the selected layer to whatever can be edited in it. A refusal is shown as a message;
 * otherwise an instance opens its composition, a picture the insert sheet, and a path its points.
 * Other shapes are converted first, and the nodes tool is chosen only if that edit goes through.
 */
import type { Layer } from '#animation/document';
import { changeLayer } from '../../document/Edit';
import type { Editor } from '../../Editor';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { convertShapeToPath } from './convertShapeToPath';

/** Shows the points of the selected layer, which becomes a path when it is a plain shape. An instance opens its composition instead. */
export function editLayerPoints(editor: Editor): void {
  const { document, screen, store } = editor;
  // Comes before the layer is read, so that the checks and the conversion see it without open
  // panel edits.
  document.revertPanelEdits();
  const layer = selectedLayerOf(editor.state);
  const refusal = refusalFor(layer);
  if (!layer || refusal) screen.notify(refusal);
  else if (layer.compositionId) document.openComposition(layer.compositionId);
  else if (layer.image) screen.openSheet('insert');
  else if (
    layer.kind === 'path' ||
    document.edit({ label: 'Изменение слоя', change: changeLayer(layer.id, convertShapeToPath) })
  )
    store.setState({ tool: 'nodes', activePanel: 'timeline', selectedPointIndex: null });
}

/**
 * An empty string means that the layer may be edited.
 */
function refusalFor(layer: Layer | undefined): string {
  if (!layer) return 'Выберите фигуру для редактирования точек';
  if (layer.locked) return 'Разблокируйте слой для редактирования точек';
  if (layer.svg) return 'Этот SVG сохранён целиком. Анимируйте положение, размер, поворот и прозрачность слоя.';
  const isPlain = !layer.image && !layer.compositionId;
  // Converting a rectangle drops its corner radius track, so its keys would be lost. Pictures and
  // instances are not converted and need no such check.
  if (isPlain && layer.kind === 'rectangle' && layer.tracks.cornerRadius?.length)
    return 'У фигуры есть ключи скругления. Для редактирования контура сначала удалите эту анимацию.';
  return '';
}
