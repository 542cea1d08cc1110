import type { AnimationProject } from '#animation/document';
import { failureMessage } from '#platform';
import type { PanelParts } from '../panel/PanelServices';
import type { VariantEditorState } from '../panel/ProjectPanelState';
import { editedLayer } from './variantProject';

/** One variant at a time is open in an editor of its own. */
export function createVariantEditing({ store, ask }: PanelParts, showOwnDeed: () => void) {
  const change = (changes: Partial<VariantEditorState>) =>
    store.setState(({ variantEditor }) => ({ variantEditor: variantEditor && { ...variantEditor, ...changes } }));

  return {
    /** Keeps the layer as `latest` has it. What doesn't fit into the variant is refused, and the editor stays open. */
    async save(latest: AnimationProject): Promise<void> {
      const { variantEditor } = store.getState();
      if (!variantEditor || variantEditor.isSaving) return;
      const { variant, project } = variantEditor;
      change({ isSaving: true, error: '' });
      try {
        const savedLayer = editedLayer(variant, project, latest);
        const body = { savedLayer, expectedVersion: variant.version };
        await ask('PUT /variants/:id', { id: variant.id, body });
        store.setState({ variantEditor: null });
        showOwnDeed();
      } catch (failure) {
        change({ isSaving: false, error: failureMessage(failure) });
      }
    },
    showNotice: (error: string) => change({ error }),
    close: () => store.setState({ variantEditor: null }),
  };
}
