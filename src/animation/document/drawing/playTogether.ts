import { spentOnFrame } from './drawInTurn';

/** One preview that plays among others. */
export interface PlayingPreview {
  /** Goes on by so many milliseconds. Where it may not draw, it shows that later. */
  advance(passed: number, mayDraw: boolean): void;
  /** The user plays it although it is slow: it waits for nothing. */
  isWanted(): boolean;
  /** It stands still from now on, because the page is slow whenever it plays. */
  standStill(): void;
}

/**
 * Plays a preview with all others of the page, and returns what ends that. They begin when the page is quick, and wait whenever it is slow, until
 * it is quick again. If it is slow as soon as they go on, they are the reason, and all stand still: no check knows beforehand everything that
 * is slow to draw, and twelve small pictures can hold the page as well as a large one.
 */
export function playTogether(preview: PlayingPreview): () => void {
  if (!playing.size) {
    last = performance.now();
    holds = 0;
    wait = calmTime;
    request = requestAnimationFrame(goOn);
    document.addEventListener('visibilitychange', waitAnew);
  }
  playing.add(preview);
  return () => {
    playing.delete(preview);
    if (playing.size) return;
    cancelAnimationFrame(request);
    document.removeEventListener('visibilitychange', waitAnew);
  };
}

/** A page that nobody sees gets no frames, and isn't slow for that. */
function waitAnew(): void {
  last = performance.now();
  wait = calmTime;
}

const playing = new Set<PlayingPreview>();

let request = 0;

/** When the last frame began. */
let last = 0;

/** For how many more milliseconds the page must be quick before they go on. */
let wait = 0;

/** For how many milliseconds it has been quick while they played. */
let smooth = 0;

/** How often they have made it slow, with no longer smooth time between. */
let holds = 0;

function goOn(now: number): void {
  request = requestAnimationFrame(goOn);
  // The frame may have begun before the first preview came.
  const passed = Math.max(0, now - last);
  last = now;
  const mayPlay = isPageQuick(passed);
  const before = spentOnFrame();
  for (const preview of [...playing]) {
    if (!mayPlay && !preview.isWanted()) continue;
    const hasRoom = spentOnFrame() - before < mostAtOnce;
    // Who finds no room comes first in the next frame.
    if (hasRoom && playing.delete(preview)) playing.add(preview);
    preview.advance(passed, hasRoom || preview.isWanted());
  }
}

/** Whether they may go on after a frame that took so long. */
function isPageQuick(passed: number): boolean {
  const isSlow = passed > longestFrame;
  if (wait > 0) {
    wait = isSlow ? calmTime : wait - passed;
    return false;
  }
  if (!isSlow) {
    smooth += passed;
    if (smooth > smoothTime) holds = 0;
    return true;
  }
  wait = calmTime;
  smooth = 0;
  holds++;
  if (holds < mostHolds) return false;
  holds = 0;
  for (const preview of [...playing]) if (!preview.isWanted()) preview.standStill();
  return false;
}

/** Milliseconds, like the next three. */
const longestFrame = 140;

/** What some may spend on a frame before the others wait for the next. */
const mostAtOnce = 100;

const calmTime = 100;

const smoothTime = 1500;

const mostHolds = 2;
