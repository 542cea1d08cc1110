import { isDrag } from '#platform';

interface PointerFollower {
  /** It goes on, once the press has become a drag. */
  onMove(event: PointerEvent): void;
  /** The pointer was lifted, or it was taken away: by the browser, or with the focus of the window. */
  onEnd(isLifted: boolean): void;
}

type Press = Pick<PointerEvent, 'pointerId' | 'pointerType' | 'clientX' | 'clientY'>;

/** Follows a pointer from its press wherever it goes and ignores all others. The result lets go of it without a word. */
export function followPointer(
  element: HTMLElement,
  { pointerId, pointerType, clientX, clientY }: Press,
  { onMove, onEnd }: PointerFollower,
): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  let isDragged = false;

  function move(event: PointerEvent) {
    isDragged ||= isDrag(event.clientX - clientX, event.clientY - clientY, pointerType === 'touch');
    if (isDragged) onMove(event);
  }

  function letGo() {
    listening.abort();
    if (element.hasPointerCapture(pointerId)) element.releasePointerCapture(pointerId);
  }

  function end(isLifted: boolean) {
    letGo();
    onEnd(isLifted);
  }

  const on = (
    type: 'pointermove' | 'pointerup' | 'pointercancel' | 'lostpointercapture',
    react: (event: PointerEvent) => void,
  ) => element.addEventListener(type, (event) => event.pointerId === pointerId && react(event), { signal });
  on('pointermove', move);
  on('pointerup', () => end(true));
  on('pointercancel', () => end(false));
  on('lostpointercapture', () => end(false));
  // Whoever takes the pointer at once, such as a pinch, takes it before the element has it and could lose it.
  addEventListener(
    'gotpointercapture',
    (event) => event.pointerId === pointerId && event.target !== element && end(false),
    { signal },
  );
  // Captured, so that the innermost control ends its drag before whatever holds it ends the edit.
  addEventListener('blur', ({ target }) => target === window && end(false), { signal, capture: true });
  element.setPointerCapture(pointerId);
  return letGo;
}
