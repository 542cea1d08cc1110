import { listen } from '../windowEvents';

/** The buttons at a mouse's side lead to the page before, and a hand that draws meets them by accident. The answer ends that. */
export function keepPage(canvas: EventTarget): () => void {
  const hold = (event: MouseEvent) => event.button > 1 && event.preventDefault();
  return listen(canvas, { mousedown: hold, mouseup: hold });
}

/** The same everywhere, as long as the main button holds something. */
export function keepPageDuringDrags(): () => void {
  let isHeld = false;
  const hold = (event: MouseEvent) => {
    if (event.button <= 2) return;
    // What was held may be let go of first.
    if (event.type === 'mousedown') isHeld = event.buttons % 2 === 1;
    if (isHeld) event.preventDefault();
  };
  return listen(window, { mousedown: hold, mouseup: hold }, true);
}
