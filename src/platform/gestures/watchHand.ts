import { isTextEntryTarget } from '../isTextEntryTarget';
import { listen } from '../windowEvents';

/** Milliseconds after the last letter in which the next one is on its way. */
const typingPause = 3000;

/** What somebody has in the hand in a window, whichever panel it belongs to: a pressed pointer, or the text that they are typing. */
export function watchHand(events: EventTarget) {
  const pressed = new Set<number>();
  let typed = 0;
  const letGo = ({ pointerId }: PointerEvent) => pressed.delete(pointerId);
  const end = listen(
    events,
    {
      pointerdown({ pointerId, pointerType, button }) {
        // From then on nobody hears of the hand that rested there before, nor that it is lifted.
        if (pointerType === 'pen') pressed.clear();
        // The system's menu swallows the end of other presses.
        if (button === 0) pressed.add(pointerId);
      },
      // The list that a field opens keeps the end of the press to itself.
      pointermove: (event) => event.buttons === 0 && letGo(event),
      pointerup: letGo,
      pointercancel: letGo,
      input({ target }) {
        if (isTextEntryTarget(target)) typed = Date.now();
      },
      // Of a field, too.
      blur({ target }) {
        typed = 0;
        if (target === events) pressed.clear();
      },
    },
    true,
  );
  return { end, isBusy: () => pressed.size > 0 || Date.now() - typed < typingPause };
}

/** What came from elsewhere meanwhile would be undone with a drag, or undo it. */
export async function untilLetGo(isHeld: () => boolean): Promise<void> {
  while (isHeld()) await new Promise((resolve) => setTimeout(resolve, 50));
}
