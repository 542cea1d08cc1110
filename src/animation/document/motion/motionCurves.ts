import type { EasingName } from '../keyframes/Keyframe';

/** The keys that a movement gives one property. */
export type MotionCurve = (measure: MotionMeasure) => MotionKey[];

export interface MotionKey {
  /** From 0, where the movement begins, to 1, where it ends. */
  place: number;
  value: number;
  easing: EasingName;
}

/** What a movement is fitted to. */
export interface MotionMeasure {
  /** The property's value at rest. */
  base: number;
  /** 0 stands still, 1 is the usual strength. */
  strength: number;
  /** Pixels, the strength included. */
  travel: number;
  cycles: number;
}

/** A key as the table writes it: how far the movement has gone from rest, eased on both ends unless it says otherwise. */
type Mark = [place: number, part: number, easing?: EasingName];

/** Parts of the travel. */
export function shift(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, travel }) => base + part * travel);
}

/** Parts of the size or the opacity at rest. −1 takes all of it away, and more strength can't take more. */
export function grow(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => Math.max(0, 1 + part * strength) * base);
}

/** Like `grow`, on through nothing to the mirrored side. */
export function mirror(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => (1 + part * strength) * base);
}

/** Degrees. */
export function tilt(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => base + part * strength);
}

/** Full turns, one to a cycle; the strength can only stop them. */
export function revolve(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength, cycles }) => base + (strength ? part * 360 * cycles : 0));
}

/** A way round in 32 straight steps, back to exactly where it began. */
export function circle(partAt: (angle: number) => number): Mark[] {
  return Array.from({ length: 33 }, (_, step) => [step / 32, 0.7 * partAt(((step % 32) * Math.PI) / 16), 'linear']);
}

export function bothScales(scale: MotionCurve) {
  return { scaleX: scale, scaleY: scale };
}

export function appear(): MotionCurve {
  return grow([0, -1, 'ease-out'], [1, 0]);
}

export function vanish(): MotionCurve {
  return grow([0, 0, 'ease-in'], [1, -1]);
}

/** −1 is the left or the upper side, 1 the right or the lower one. */
export function arriveFrom(side: number): MotionCurve {
  return shift([0, side, 'ease-out'], [1, 0]);
}

export function leaveTo(side: number): MotionCurve {
  return shift([0, 0, 'ease-in'], [1, side]);
}

function curve(marks: Mark[], valueAt: (part: number, measure: MotionMeasure) => number): MotionCurve {
  return (measure) =>
    marks.map(([place, part, easing = 'ease-in-out']) => ({ place, value: valueAt(part, measure), easing }));
}
