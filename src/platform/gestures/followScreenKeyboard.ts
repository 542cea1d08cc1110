/**
 * Tells the styles how much of the page a phone hides above and below what it shows while its keyboard is open: `--hidden-top` and
 * `--hidden-bottom`. The page itself keeps its size then.
 */
export function followScreenKeyboard(): void {
  const shown = window.visualViewport;
  if (!shown) return;
  const { style } = document.documentElement;
  let isOpen = false;
  const place = () => {
    const wasOpen = isOpen;
    const { height, offsetTop, scale } = shown;
    // Two fingers can make the shown part smaller, too.
    isOpen = scale < 1.01 && innerHeight - height > leastKeyboard && height > leastRoom;
    if (!isOpen) {
      if (wasOpen) for (const side of ['top', 'bottom']) style.removeProperty(`--hidden-${side}`);
      return;
    }
    style.setProperty('--hidden-top', `${Math.round(offsetTop)}px`);
    style.setProperty('--hidden-bottom', `${Math.round(innerHeight - offsetTop - height)}px`);
    if (wasOpen) return;
    const field = document.activeElement;
    if (field?.closest('[aria-modal="true"]')) field.scrollIntoView({ block: 'nearest' });
  };
  for (const change of ['resize', 'scroll']) shown.addEventListener(change, place);
}

/** The browser's own bars are lower. */
const leastKeyboard = 120;

/** A phone that lies on its side has no room for a dialog above its keyboard: the browser shows the field alone. */
const leastRoom = 280;
