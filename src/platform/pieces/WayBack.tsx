import type { ComponentProps, PointerEvent } from 'react';
import { listen } from '../windowEvents';
import { IconButton } from './IconButton';

/**
 * Leads out of a page. One that only stands in for a page on its way has this in the same place, and whoever presses it there while the other comes
 * has pressed the other's.
 */
export function WayBack(props: ComponentProps<typeof IconButton>) {
  return <IconButton {...props} data-way-back onPointerDown={pressWhatComes} />;
}

/**
 * A button that is gone when the mouse lets it go gets no click, and neither does the one in its place. A finger clicks what is there when it is
 * lifted.
 */
function pressWhatComes({ button, pointerType, currentTarget: pressed }: PointerEvent): void {
  if (button !== 0 || pointerType === 'touch') return;
  const end = listen(window, {
    pointerup({ clientX, clientY }) {
      end();
      if (pressed.isConnected) return;
      document.elementFromPoint(clientX, clientY)?.closest<HTMLElement>('[data-way-back]')?.click();
    },
    pointercancel: () => end(),
  });
}
