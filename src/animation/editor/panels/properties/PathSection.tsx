/*
 * Shows the number of points of the selected path, a switch for closing it and, while a point is
 * selected, actions for that point. Closing, smoothing and sharpening go through one local edit
 * that merges changed fields into the layer; deleting a point and entering point editing are left
 * to the canvas.
 */
import type { Layer } from '#animation/document';
import type { PathPoint } from '#basics';
import { translate, translateCount } from '#platform';
import { Button, CheckBox } from '#platform/ui';
import { smoothPoint } from '../../canvas/paths/smoothPoint';
import { changeLayer } from '../../document/Edit';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import styles from './Section.module.css';

/** The contour of a drawn path, and what can be done to its selected point. */
export function PathSection() {
  const { document, canvas } = useEditor();
  const { layerId, closed, count, pointIndex } = useEditor((state) => {
    const layer = selectedLayerOf(state);
    return {
      layerId: layer?.kind === 'path' ? layer.id : undefined,
      closed: layer?.closed ?? false,
      count: layer?.points.length ?? 0,
      pointIndex: state.selectedPointIndex,
    };
  });
  // The id is set only for a layer of kind `path`, so other layers, or no selection, draw nothing.
  // The hooks stand above this return because they must run at every render.
  if (!layerId) return null;
  const edit = (change: (layer: Layer) => Partial<Layer>) =>
    document.edit({
      label: 'Изменение слоя',
      change: changeLayer(layerId, (layer) => ({ ...layer, ...change(layer) })),
    });
  // The index comes from the last render, but the points come from the layer as it is when the
  // change is applied. The check matters because `with` throws for an index out of range; a
  // missing point gives `{}`, which changes no field. `with` copies the array, so the earlier
  // points stay as they were.
  const bendPoint = (bend: (path: Layer, index: number) => PathPoint) =>
    edit((path) =>
      pointIndex !== null && path.points[pointIndex]
        ? { points: path.points.with(pointIndex, bend(path, pointIndex)) }
        : {},
    );
  // Smoothing passes all the points and whether the contour is closed, while the corner button
  // only sets the point's four `in` and `out` values to 0 and keeps the rest of it.
  return (
    <section className={styles.section} data-section="fill path">
      <h3 className={styles.heading}>{translate('Контур · {count}', { count: translateCount(count, 'points') })}</h3>
      <CheckBox checked={closed} onChange={(isClosed) => edit(() => ({ closed: isClosed }))}>
        {translate('Замкнутый контур')}
      </CheckBox>
      <Button onClick={canvas.editLayerPoints}>{translate('Редактировать точки')}</Button>
      {pointIndex !== null && (
        <div className={styles.buttons}>
          <Button
            kind="quiet"
            onClick={() => bendPoint(({ points, closed }, index) => smoothPoint(points, index, closed))}
          >
            {translate('Сгладить')}
          </Button>
          <Button
            kind="quiet"
            onClick={() => bendPoint(({ points }, index) => ({ ...points[index], inX: 0, inY: 0, outX: 0, outY: 0 }))}
          >
            {translate('Угол')}
          </Button>
          <Button kind="quiet" onClick={canvas.deleteSelectedPoint}>
            {translate('Удалить')}
          </Button>
        </div>
      )}
    </section>
  );
}
