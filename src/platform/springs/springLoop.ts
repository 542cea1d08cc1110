import { isReducedMotion, onReducedMotionChange } from './reducedMotion';
import { clampFrame } from './Spring';

/** What the page's one frame loop moves. */
export interface Animated {
  advance(seconds: number): void;
  finish(): void;
}

const mounted = new Set<Animated>();
const active = new Set<Animated>();
let frameRequest = 0;
let lastFrame = 0;
let isRunning = false;
let stopFollowingMotion: (() => void) | undefined;

/** Lets the loop know of an animator. While there is any, the loop follows the page's visibility and the wish for less motion. */
export function joinLoop(animated: Animated): void {
  if (!mounted.size) {
    document.addEventListener('visibilitychange', followVisibility);
    stopFollowingMotion = onReducedMotionChange(() => isReducedMotion() && finishAll());
  }
  mounted.add(animated);
}

export function leaveLoop(animated: Animated): void {
  if (!mounted.delete(animated) || mounted.size) return;
  document.removeEventListener('visibilitychange', followVisibility);
  stopFollowingMotion?.();
}

/** Asks for frames for this animator until it rests. */
export function keepMoving(animated: Animated): void {
  active.add(animated);
  scheduleSpringFrame();
}

/** No more frames for this animator; none at all when it was the last. */
export function rest(animated: Animated): void {
  active.delete(animated);
  if (!active.size) cancelSpringFrame();
}

function scheduleSpringFrame(): void {
  if (frameRequest || isRunning || !active.size || document.hidden) return;
  lastFrame = performance.now();
  frameRequest = requestAnimationFrame(runSpringFrame);
}

function runSpringFrame(now: number): void {
  frameRequest = 0;
  isRunning = true;
  const seconds = clampFrame((now - lastFrame) / 1000);
  lastFrame = now;
  try {
    for (const animated of [...active]) animated.advance(seconds);
  } finally {
    isRunning = false;
    if (active.size && !document.hidden) frameRequest = requestAnimationFrame(runSpringFrame);
  }
}

function cancelSpringFrame(): void {
  cancelAnimationFrame(frameRequest);
  frameRequest = 0;
}

function followVisibility(): void {
  if (document.hidden) {
    cancelSpringFrame();
    finishAll();
  } else scheduleSpringFrame();
}

function finishAll(): void {
  for (const animated of [...active]) animated.finish();
}
