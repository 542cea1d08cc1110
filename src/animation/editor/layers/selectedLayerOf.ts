import type { Layer } from '#animation/document';
import type { EditorState } from '../EditorState';

export function selectedLayerOf({ view, selectedLayerId }: EditorState): Layer | undefined {
  return view.layers.find(({ id }) => id === selectedLayerId);
}
