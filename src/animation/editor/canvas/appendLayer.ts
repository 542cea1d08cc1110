import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';

/** Puts a drawn layer on top of the others and selects it. */
export function appendLayer({ state: { view }, store, document }: Editor, layer: Layer): boolean {
  if (!document.commitEdit({ ...view, layers: [...view.layers, layer] })) return false;
  store.setState({ selectedLayerId: layer.id, selectedLayerIds: null, selectedKeys: [] });
  return true;
}
