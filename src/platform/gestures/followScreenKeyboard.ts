import { isTextEntryTarget } from '../isTextEntryTarget';
import { followShownPart } from './followShownPart';

/**
 * Tells the styles how much of the page a phone hides above and below what it shows while its keyboard is open: `--hidden-top` and
 * `--hidden-bottom`. The page itself keeps its size then.
 */
export function followScreenKeyboard(): void {
  const shown = window.visualViewport;
  if (!shown) return;
  const { style } = document.documentElement;
  let isOpen = false;
  let lastHeight = 0;
  followShownPart(() => {
    const wasOpen = isOpen;
    const { height, offsetTop, scale } = shown;
    // Two fingers can make the shown part smaller, too.
    isOpen = scale < 1.01 && innerHeight - height > leastKeyboard && height > leastRoom;
    if (!isOpen) {
      if (wasOpen) for (const side of ['top', 'bottom']) style.removeProperty(`--hidden-${side}`);
      lastHeight = 0;
      return;
    }
    style.setProperty('--hidden-top', `${Math.round(offsetTop)}px`);
    style.setProperty('--hidden-bottom', `${Math.round(innerHeight - offsetTop - height)}px`);
    // Panels and dialogs make room for it meanwhile, some only after the frame in which the keyboard has come.
    if (height !== lastHeight) requestAnimationFrame(() => requestAnimationFrame(showField));
    lastHeight = height;
  });
}

/** What is typed into, unless that follows a text on the canvas. */
function showField(): void {
  const field = document.activeElement;
  if (isTextEntryTarget(field) && !field?.matches('[data-canvas-text-input]'))
    field?.scrollIntoView({ block: 'nearest' });
}

/** The browser's own bars are lower. */
const leastKeyboard = 120;

/** A phone that lies on its side has no room for a dialog above its keyboard: the browser shows the field alone. */
const leastRoom = 280;
