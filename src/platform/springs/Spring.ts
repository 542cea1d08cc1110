import { clamp } from '#basics';

/** A number on its way to a target, as a damped spring of unit mass moves it. */
export interface Spring {
  x: number;
  /** Units per second. */
  v: number;
  target: number;
  /** Stiffness. */
  k: number;
  /** Damping. */
  c: number;
}

export type SpringParameters = readonly [stiffness: number, damping: number];

/** Overshoots by about 3 % and arrives within a third of a second. */
export const defaultSpring: SpringParameters = [400, 30];

/** A spring that rests at `value`. */
export function createSpring(value: number, [k, c]: SpringParameters = defaultSpring): Spring {
  return { x: value, v: 0, target: value, k, c };
}

/** Moves the spring on by `seconds` and tells whether it still moves. Long frames are cut short and halved twice, so that stiff springs stay calm. */
export function stepSpring(spring: Spring, seconds: number): boolean {
  const step = clampFrame(seconds) / 4;
  for (let part = 0; part < 4; part++) {
    spring.v += (-spring.k * (spring.x - spring.target) - spring.c * spring.v) * step;
    spring.x += spring.v * step;
  }
  if (isMoving(spring)) return true;
  settle(spring, spring.target);
  return false;
}

export function isMoving({ x, v, target }: Spring): boolean {
  return Math.abs(target - x) > 0.001 || Math.abs(v) > 0.01;
}

/** Puts the spring to rest at `value`. */
export function settle(spring: Spring, value: number): void {
  spring.x = value;
  spring.target = value;
  spring.v = 0;
}

/** No frame counts for more than a thirtieth of a second. */
export function clampFrame(seconds: number): number {
  return clamp(seconds, 0, 1 / 30);
}
