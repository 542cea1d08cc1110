import type { EditorState } from '../EditorState';
import { selectedLayerOf } from '../layers/selectedLayerOf';

export function hasLayer(state: EditorState): boolean {
  return selectedLayerOf(state) !== undefined;
}

export function hasLayers(state: EditorState): boolean {
  return hasLayer(state) || Boolean(state.selectedLayerIds?.length);
}

export function isEditable({ isReadOnly }: EditorState): boolean {
  return !isReadOnly;
}

export function canEditLayer(state: EditorState): boolean {
  return isEditable(state) && selectedLayerOf(state)?.locked === false;
}

export function canEditLayers(state: EditorState): boolean {
  return isEditable(state) && hasLayers(state);
}

export function canEditKeys({ isReadOnly, selectedKeys }: EditorState): boolean {
  return !isReadOnly && selectedKeys.length > 0;
}

export function canEditKeysOrLayer(state: EditorState): boolean {
  return canEditKeys(state) || (isEditable(state) && hasLayer(state));
}
