import { useEffect, useRef } from 'react';
import type { AnimationProject, Layer } from '#animation/document';
import { hasCommandModifier, isTextEntryTarget, listen } from '#platform';
import { changeLayer } from '../../document/Edit';
import { useEditor } from '../../useEditor';

/**
 * Changes the selected layer live while a control is in the hand. All of it is one undo step, also when the control goes away meanwhile. A shortcut
 * comes after what was changed until then, and what follows is another step.
 */
export function useLiveEdit(label: string) {
  const { store, document } = useEditor();
  const before = useRef<AnimationProject>(undefined);
  const edit = {
    change(change: (layer: Layer) => Layer): void {
      const { view, selectedLayerId } = store.getState();
      if (selectedLayerId && document.edit({ label, change: changeLayer(selectedLayerId, change), isStep: false }))
        before.current ??= view;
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
