/*
 * Looks the selected id up among the view's layers, so no match gives undefined.
 */
import type { Layer } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

export function selectedLayerOf({ view, selectedLayerId }: AnimationEditorState): Layer | undefined {
  return view.layers.find(({ id }) => id === selectedLayerId);
}
