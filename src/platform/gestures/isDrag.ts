/**
 * Whether a pressed pointer that has gone this far, in pixels of the screen, drags. A hand moves by a few while it clicks, and a finger by
 * more. A drag that has begun stays one, also where it was pressed: whoever asks remembers the first yes.
 */
export function isDrag(dx: number, dy: number, isFinger: boolean): boolean {
  return Math.hypot(dx, dy) >= (isFinger ? 10 : 4);
}
