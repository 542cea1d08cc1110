import { useEffect, useRef } from 'react';
import type { AnimationProject, Layer } from '#animation/document';
import { useEditor } from '../../useEditor';

/** Changes the selected layer live while a control is in the hand. All of it is one undo step, also when the control goes away meanwhile. */
export function useLiveEdit() {
  const { store, document } = useEditor();
  const before = useRef<AnimationProject>(undefined);
  const edit = {
    change(change: (layer: Layer) => Layer): void {
      const { view, selectedLayerId } = store.getState();
      if (selectedLayerId && document.updateLayerById(selectedLayerId, change, false)) before.current ??= view;
    },
    end(): void {
      if (before.current) document.pushUndoSnapshot(before.current);
      before.current = undefined;
    },
  };
  const end = useRef(edit.end);
  useEffect(() => () => end.current(), []);
  return edit;
}
