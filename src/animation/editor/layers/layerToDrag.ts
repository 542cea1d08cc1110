import type { Layer } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';
import { chosenLayers } from './chosenLayers';
import { isDraggable } from './isShown';
import { selectedLayerOf } from './selectedLayerOf';

/** What a drag of the selection takes hold of: the selected layer, or another chosen with it when that is locked. */
export function layerToDrag(state: AnimationEditorState): Layer | undefined {
  const selected = selectedLayerOf(state);
  return selected?.locked ? chosenLayers(state).find((other) => isDraggable(other, state.time)) : selected;
}
