import { isModalOpen } from '#platform';

interface HomeGestures {
  /** Milliseconds. */
  now(): number;
  /** Goes to the next tab or back to the last; false when there is none. */
  stepTab(step: Step): boolean;
}

type Step = 1 | -1;

/**
 * Where the home page ends, a swipe or the wheel goes on to the next tab, and at its top back to the last.
 * The click that a browser makes of a swipe opens no card. The result ends all that.
 */
export function followHomeGestures(page: HTMLElement, { now, stepTab }: HomeGestures): () => void {
  const listeners = new AbortController();
  const { signal } = listeners;
  let ignoreClicksUntil = 0;
  const ignoreClicks = () => {
    ignoreClicksUntil = now() + clickDelayMs;
  };
  const step = (direction: Step) => {
    const hasStepped = stepTab(direction);
    if (hasStepped) ignoreClicks();
    return hasStepped;
  };
  const keepIgnoredClick = (event: Event) => {
    if (now() >= ignoreClicksUntil) return;
    event.preventDefault();
    event.stopPropagation();
  };
  page.addEventListener('click', keepIgnoredClick, { capture: true, signal });
  followSwipes(page, signal, step, ignoreClicks);
  followWheel(page, signal, step, now);
  return () => listeners.abort();
}

const clickDelayMs = 400;

function followSwipes(
  page: HTMLElement,
  signal: AbortSignal,
  step: (direction: Step) => void,
  ignoreClicks: () => void,
): void {
  let start: { x: number; y: number; isAtTop: boolean; isAtBottom: boolean } | null = null;

  function begin({ touches, target }: TouchEvent): void {
    const isForPage = touches.length === 1 && !isInside(target, '.dropdown, [role="tablist"]');
    start = isForPage ? { x: touches[0].clientX, y: touches[0].clientY, ...edgesOf(page) } : null;
  }

  function end({ changedTouches: [touch] }: TouchEvent): void {
    const from = start;
    start = null;
    if (!from || !touch) return;
    const [dx, dy] = [touch.clientX - from.x, touch.clientY - from.y];
    if (Math.hypot(dx, dy) > longestTap) ignoreClicks();
    if (Math.abs(dy) < shortestSwipe || Math.abs(dy) <= 1.4 * Math.abs(dx)) return;
    const { isAtTop, isAtBottom } = edgesOf(page);
    if (dy < 0 && from.isAtBottom && isAtBottom) step(1);
    if (dy > 0 && from.isAtTop && isAtTop) step(-1);
  }

  const cancel = () => {
    start = null;
  };
  page.addEventListener('touchstart', begin, { passive: true, signal });
  page.addEventListener('touchend', end, { signal });
  page.addEventListener('touchcancel', cancel, { signal });
}

/** Pixels, like `shortestSwipe`. */
const longestTap = 12;
const shortestSwipe = 70;

function followWheel(
  page: HTMLElement,
  signal: AbortSignal,
  step: (direction: Step) => boolean,
  now: () => number,
): void {
  let lastTurn = { time: 0, direction: 0 };
  let steppedAt = Number.NEGATIVE_INFINITY;
  let travel = 0;
  let beganAtEdge = false;

  function turn(event: WheelEvent): void {
    const { deltaX, deltaY, deltaMode, target, ctrlKey } = event;
    // With Ctrl the wheel, or two fingers on a trackpad, zoom the page.
    if (ctrlKey || isModalOpen() || isInside(target, '.dropdown') || Math.abs(deltaY) <= Math.abs(deltaX)) return;
    const time = now();
    const direction = deltaY > 0 ? 1 : -1;
    const isAtEdge = edgesOf(page)[direction > 0 ? 'isAtBottom' : 'isAtTop'];
    if (time - lastTurn.time > pauseMs || direction !== lastTurn.direction) {
      travel = 0;
      beganAtEdge = isAtEdge;
    }
    lastTurn = { time, direction };
    if (!isAtEdge || !beganAtEdge) return;
    event.preventDefault();
    if (time - steppedAt < restMs) return;
    travel += deltaY * [1, 16, page.clientHeight][deltaMode];
    if (Math.abs(travel) < stepTravel || !step(direction)) return;
    steppedAt = time;
    travel = 0;
    beganAtEdge = false;
  }

  page.addEventListener('wheel', turn, { passive: false, signal });
}

/** Pixels that the wheel has to go beyond the edge. */
const stepTravel = 90;

/** Turns with a longer pause between them are two gestures. */
const pauseMs = 180;

/** After a step the rest of a strong flick does nothing. */
const restMs = 650;

function edgesOf({ scrollTop, clientHeight, scrollHeight }: HTMLElement) {
  return { isAtTop: scrollTop <= 2, isAtBottom: scrollTop + clientHeight >= scrollHeight - 2 };
}

function isInside(target: EventTarget | null, selector: string): boolean {
  return target instanceof Element && target.closest(selector) !== null;
}
