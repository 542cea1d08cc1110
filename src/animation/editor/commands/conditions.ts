import type { EditorState } from '../EditorState';

export function hasLayer({ view, selectedLayerId }: EditorState): boolean {
  return view.layers.some(({ id }) => id === selectedLayerId);
}

export function hasLayers(state: EditorState): boolean {
  return hasLayer(state) || Boolean(state.selectedLayerIds?.length);
}

export function isEditable({ isReadOnly }: EditorState): boolean {
  return !isReadOnly;
}

export function canEditLayer({ view, selectedLayerId, isReadOnly }: EditorState): boolean {
  return !isReadOnly && view.layers.some(({ id, locked }) => id === selectedLayerId && !locked);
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
