interface PointerFollower {
  onMove(event: PointerEvent): void;
  /** The pointer was lifted, or it was taken away: by the browser, or with the focus of the window. */
  onEnd(isLifted: boolean): void;
}

/** Follows one pressed pointer wherever it goes and ignores all others. The result lets go of it without a word. */
export function followPointer(element: HTMLElement, pointerId: number, { onMove, onEnd }: PointerFollower): () => void {
  const listening = new AbortController();
  const { signal } = listening;

  function letGo() {
    listening.abort();
    if (element.hasPointerCapture(pointerId)) element.releasePointerCapture(pointerId);
  }

  function end(isLifted: boolean) {
    letGo();
    onEnd(isLifted);
  }

  const on = (type: 'pointermove' | 'pointerup' | 'pointercancel' | 'lostpointercapture', react: typeof onMove) =>
    element.addEventListener(type, (event) => event.pointerId === pointerId && react(event), { signal });
  on('pointermove', onMove);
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
