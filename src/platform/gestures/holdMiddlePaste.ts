import { isTextEntryTarget } from '../isTextEntryTarget';
import { listen } from '../windowEvents';

/**
 * The middle button moves the view, and on Linux it also pastes whatever was selected last in any program. Only a text field that it was
 * pressed on gets that. The answer ends it.
 */
export function holdMiddlePaste(): () => void {
  let clicked = Number.NEGATIVE_INFINITY;
  /** Whoever presses anything else may well paste. */
  const forget = () => {
    clicked = Number.NEGATIVE_INFINITY;
  };
  return listen(
    window,
    {
      auxclick({ button, target, timeStamp }) {
        if (button === 1 && !isTextEntryTarget(target)) clicked = timeStamp;
      },
      keydown: forget,
      pointerdown: ({ button }) => button !== 1 && forget(),
      paste(event) {
        if (event.timeStamp - clicked > pasteMs) return;
        event.preventDefault();
        event.stopImmediatePropagation();
      },
    },
    true,
  );
}

/** The other program has to hand it over first. */
const pasteMs = 1000;
