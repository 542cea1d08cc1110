import type { Editor } from '../Editor';
import { isDraggable } from '../layers/isShown';

/** Chooses every layer that can be seen and changed at this moment. */
export function selectAllLayers({ store }: Editor): void {
  store.setState(({ view, time }) => {
    const ids = view.layers.filter((layer) => isDraggable(layer, time)).map(({ id }) => id);
    return { selectedLayerIds: ids, selectedLayerId: ids.at(-1) ?? null, selectedKeys: [], tool: 'select' };
  });
}
