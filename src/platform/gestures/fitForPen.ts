import { listen } from '../windowEvents';

/**
 * Makes a canvas fit for pens, which have to capture their pointer there. While one is in use, the hand that rests on the screen isn't heard
 * until it is lifted, and `takeBack` undoes what it began on the canvas before. The answer ends that.
 */
export function fitForPen(canvas: HTMLElement, takeBack: () => void): () => void {
  const fingers = new Set<number>();
  /** Also after they were lifted, since a click may follow. */
  const palms = new Set<number>();
  let pen: PointerEvent | undefined;
  let lifted = Number.NEGATIVE_INFINITY;

  function press(event: PointerEvent): void {
    const { pointerId, pointerType, target, timeStamp } = event;
    if (pointerType === 'pen') {
      // Also on a panel: a tool that it takes up there is to stay.
      pen = event;
      if (fingers.size) takeBack();
      for (const finger of fingers) palms.add(finger);
      fingers.clear();
    } else if (pointerType === 'touch') {
      const isOnCanvas = canvas.contains(target as Node);
      const isRolling = isOnCanvas && timeStamp - lifted < rollingMs;
      if (isRolling) lifted = timeStamp;
      if (isRolling || penInUse()) palms.add(pointerId);
      else {
        palms.delete(pointerId);
        if (isOnCanvas) fingers.add(pointerId);
      }
      ignorePalm(event);
    }
  }

  function release(event: PointerEvent): void {
    fingers.delete(event.pointerId);
    if (event.pointerId === pen?.pointerId) lifted = event.timeStamp;
    ignorePalm(event);
  }

  function penInUse(): PointerEvent | undefined {
    return pen && canvas.hasPointerCapture(pen.pointerId) ? pen : undefined;
  }

  function ignorePalm(event: PointerEvent): void {
    if (palms.has(event.pointerId)) ignore(event);
  }

  /** Whoever draws may press the pen's button by accident, and a hand that rests holds its touch. */
  function openMenu(event: PointerEvent): void {
    const start = penInUse();
    const isDrawing = start && Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) > slack;
    const isHeld = event.pointerType === 'touch' && canvas.contains(event.target as Node);
    if (isDrawing || (isHeld && !fingers.size)) ignore(event);
  }

  // Safari on iPads would wait whether quick strokes become words, and lose every second one.
  const keepStroke = (event: TouchEvent) => event.preventDefault();
  canvas.addEventListener('touchmove', keepStroke, { passive: false });
  const end = listen(
    window,
    {
      pointerdown: press,
      pointermove: ignorePalm,
      pointerup: release,
      pointercancel: release,
      click: ignorePalm,
      contextmenu: openMenu,
    },
    true,
  );
  return () => {
    end();
    canvas.removeEventListener('touchmove', keepStroke);
  };
}

function ignore(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** After a stroke the hand rolls off the screen, and may touch it anew. */
const rollingMs = 300;

/** Pixels that a pen moves while it is held still. */
const slack = 6;
