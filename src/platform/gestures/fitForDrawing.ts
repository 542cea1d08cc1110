import { listen } from '../windowEvents';

interface Hand {
  /** Undoes what a hand began on the canvas before the pen came. */
  takeBack(): void;
  /** Whether a line that goes where the finger goes is in the hand. */
  isDrawing(): boolean;
}

/**
 * Makes a canvas fit for pens, which have to capture their pointer there, and for fingers that draw. While a pen is in use or a finger is amid
 * a line, the hand that rests on the screen, or holds it, isn't heard until it is lifted. The answer ends that.
 */
export function fitForDrawing(canvas: HTMLElement, { takeBack, isDrawing }: Hand): () => void {
  /** With where they came down. */
  const fingers = new Map<number, PointerEvent>();
  /** One of them has left that place: before, a second one may come to zoom. */
  let hasMoved = false;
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
      for (const finger of fingers.keys()) palms.add(finger);
      fingers.clear();
    } else if (pointerType === 'touch') {
      const isOnCanvas = canvas.contains(target as Node);
      const isRolling = isOnCanvas && timeStamp - lifted < rollingMs;
      if (isRolling) lifted = timeStamp;
      if (!fingers.size) hasMoved = false;
      if (isRolling || penInUse() || (hasMoved && isDrawing())) palms.add(pointerId);
      else {
        palms.delete(pointerId);
        if (isOnCanvas) fingers.set(pointerId, event);
      }
      ignorePalm(event);
    }
  }

  function move(event: PointerEvent): void {
    const start = fingers.get(event.pointerId);
    hasMoved ||= start !== undefined && distance(event, start) > fingerSlack;
    ignorePalm(event);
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
    const isDrawing = start && distance(event, start) > slack;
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
      pointermove: move,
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

function distance(a: PointerEvent, b: PointerEvent): number {
  return Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
}

function ignore(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** After a stroke the hand rolls off the screen, and may touch it anew. */
const rollingMs = 300;

/** Pixels that a pen moves while it is held still. */
const slack = 6;

/** The same for a finger, which may also wait for another one. */
const fingerSlack = 10;
