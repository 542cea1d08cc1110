/*
 * Removes the selected vertex from an editable path as one edit, and does nothing without such a
 * path or a selected vertex.
 */
import { changeLayer } from '../../document/Edit';
import type { Editor } from '../../Editor';
import { findEditableLayer } from '../../layers/findLayer';
import { replacePathPoints } from './replacePathPoints';

/** The other points stay where they are drawn. */
export function deleteSelectedPoint(editor: Editor): void {
  const { state, document, screen } = editor;
  const layer = findEditableLayer(editor, state.selectedLayerId);
  const point = state.selectedPointIndex;
  if (layer?.kind !== 'path' || point === null) return;
  // A closed path keeps at least three points and an open one two.
  if (layer.points.length <= (layer.closed ? 3 : 2)) {
    screen.notify('В контуре должно остаться достаточно точек');
    return;
  }
  const points = layer.points.toSpliced(point, 1);
  const change = changeLayer(layer.id, (path) => replacePathPoints(path, points));
  // The index is cleared with the edit, since it would now mean the following vertex or none.
  document.edit({ label: 'Удаление точки', change, selection: { selectedPointIndex: null } });
}
