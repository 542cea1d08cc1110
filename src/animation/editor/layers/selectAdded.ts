import type { Editor } from '../Editor';

/** Selects the layers that are new since `before`, the top one as the selected one. */
export function selectAdded({ state: { view }, store }: Editor, before: number): void {
  const ids = view.layers.slice(before).map(({ id }) => id);
  store.setState({
    selectedLayerId: ids.at(-1) ?? null,
    selectedLayerIds: ids.length > 1 ? ids : null,
    selectedKeys: [],
    tool: 'select',
  });
}
