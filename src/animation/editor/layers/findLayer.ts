import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';

/** A layer of the edited composition. */
export function findLayer({ state }: Editor, id: string | null): Layer | undefined {
  return id === null ? undefined : state.view.layers.find((layer) => layer.id === id);
}

/** The layer, if the user may change it. */
export function findEditableLayer(editor: Editor, id: string | null): Layer | undefined {
  const layer = findLayer(editor, id);
  return layer?.locked || editor.state.isReadOnly ? undefined : layer;
}
