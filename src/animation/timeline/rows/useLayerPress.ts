import type { KeyboardEvent, MouseEvent, PointerEvent } from 'react';
import { useTimeline } from '../panel/useTimeline';

/** Handlers of a control that opens a layer when clicked, and begins to choose several when it is held. */
export function useLayerPress(layerId: string, onOpen: () => void) {
  const { choice, scrubbing } = useTimeline();
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const { currentTarget: control, pointerId } = event;
      choice.press(layerId, event, () => {
        scrubbing.dropScrub();
        // The click at the end must come here, wherever the finger is by then.
        if (control.isConnected) control.setPointerCapture(pointerId);
      });
    },
    onPointerMove: choice.move,
    onPointerUp: choice.cancel,
    onPointerCancel: choice.cancel,
    onClick: (event: MouseEvent) => choice.click(layerId, event, onOpen),
    onKeyDown(event: KeyboardEvent) {
      const isToggle = event.shiftKey || event.ctrlKey || event.metaKey;
      if (!isToggle || (event.key !== 'Enter' && event.key !== ' ')) return;
      event.preventDefault();
      event.stopPropagation();
      choice.click(layerId, event, onOpen);
    },
    onContextMenu: (event: MouseEvent) => event.preventDefault(),
  };
}
