import { useEffect, useRef } from 'react';
import type { AnimationProject, Layer } from '#animation/document';
import { hasCommandModifier, isTextEntryTarget, listen } from '#platform';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { changeLayers } from '../../document/Edit';
import { useEditor } from '../../useEditor';

/**
 * Changes the selected layer live while a control is in the hand, or those that are `meant`. All of it is one undo step, also when the control goes away meanwhile. A shortcut
 * comes after what was changed until then, and what follows is another step.
 */
export function useLiveEdit(label: string, meant = selectedAlone) {
  const { store, document } = useEditor();
  const before = useRef<AnimationProject>(undefined);
  const edit = {
    change(change: (layer: Layer) => Layer): void {
      const state = store.getState();
      const layers = meant(state);
      if (layers.length && document.edit({ label, change: changeLayers(layers, change), isStep: false }))
        before.current ??= state.view;
    },
    end(): void {
      if (before.current) document.edit({ label, change: (view) => view, undoTo: before.current });
      before.current = undefined;
    },
  };
  const end = useRef(edit.end);
  useEffect(() => {
    const keydown = (event: KeyboardEvent) => {
      const isForControl = isTextEntryTarget(event.target) || /^(Arrow|Home|End|Page)/.test(event.key);
      if (hasCommandModifier(event) || !isForControl) end.current();
    };
    const stop = listen(window, { keydown }, true);
    return () => {
      stop();
      end.current();
    };
  }, []);
  return edit;
}

const selectedAlone = ({ view, selectedLayerId }: AnimationEditorState): readonly Layer[] =>
  view.layers.filter(({ id }) => id === selectedLayerId);
