import { theseLayers } from '../../document/Edit';
import type { Editor } from '../../Editor';

/** Selects all that was drawn by hand since that tool was taken up, unless another layer was chosen in between. */
export function chooseDrawing({ store, state }: Editor): void {
  const { drawnStrokes, selectedLayerId, view } = state;
  const drawn = drawnStrokes.map(({ id }) => id).filter((id) => view.layers.some((layer) => layer.id === id));
  const isAmong = !selectedLayerId || drawn.includes(selectedLayerId);
  if (isAmong && drawn.length > 1) store.setState(theseLayers(drawn));
}
