/*
 * Answers, from a snapshot of the editor's state, whether a command can run now. The stricter
 * checks build on the plain ones, and commands hand them over as isUsable.
 */
import type { AnimationEditorState } from '../AnimationEditorState';
import { editableChoice } from '../layers/chosenLayers';
import { selectedLayerOf } from '../layers/selectedLayerOf';

export function hasLayer(state: AnimationEditorState): boolean {
  return selectedLayerOf(state) !== undefined;
}

/**
 * Either a single selected layer or a non-empty selectedLayerIds will do; null and an empty list
 * count as none.
 */
export function hasLayers(state: AnimationEditorState): boolean {
  return hasLayer(state) || Boolean(state.selectedLayerIds?.length);
}

export function isEditable({ isReadOnly }: AnimationEditorState): boolean {
  return !isReadOnly;
}

/**
 * A selection alone isn't enough here: editableChoice must leave at least one layer.
 */
export function canEditLayer(state: AnimationEditorState): boolean {
  return isEditable(state) && editableChoice(state).length > 0;
}

export function canEditLayers(state: AnimationEditorState): boolean {
  return isEditable(state) && hasLayers(state);
}

export function canEditKeys({ isReadOnly, selectedKeys }: AnimationEditorState): boolean {
  return !isReadOnly && selectedKeys.length > 0;
}

export function canEditKeysOrLayer(state: AnimationEditorState): boolean {
  return canEditKeys(state) || (isEditable(state) && hasLayer(state));
}
