import type { EasingName } from '../keyframes/Keyframe';
import type { AnimatableProperty } from '../project/AnimationProject';

/** The keys that a movement gives one property. */
type MotionCurve = (measure: MotionMeasure) => MotionKey[];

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

/** The movement of every motion preset, by its id. */
export const motionCurves: Record<string, Partial<Record<AnimatableProperty, MotionCurve>>> = {
  float: { y: shift([0, 0], [0.25, -0.6], [0.5, 0], [0.75, 0.6], [1, 0]) },
  pulse: bothScales(grow([0, 0], [0.5, 0.2], [1, 0])),
  rotate: { rotation: revolve([0, 0, 'linear'], [1, 1, 'linear']) },
  swing: { rotation: tilt([0, 0], [0.25, 18], [0.5, 0], [0.75, -18], [1, 0]) },
  shake: {
    x: shift(
      [0, 0, 'linear'],
      [0.12, -0.35, 'linear'],
      [0.26, 0.35, 'linear'],
      [0.4, -0.2275, 'linear'],
      [0.54, 0.2275, 'linear'],
      [0.68, -0.105, 'linear'],
      [0.82, 0.105, 'linear'],
      [1, 0, 'linear'],
    ),
  },
  bounce: {
    y: shift(
      [0, 0, 'ease-out'],
      [0.18, -1, 'ease-in'],
      [0.4, 0, 'ease-out'],
      [0.54, -0.45, 'ease-in'],
      [0.68, 0, 'ease-out'],
      [0.78, -0.18, 'ease-in'],
      [0.88, 0, 'hold'],
      [1, 0],
    ),
  },
  orbit: { x: shift(...circle((angle) => Math.cos(angle) - 1)), y: shift(...circle(Math.sin)) },
  heartbeat: bothScales(grow([0, 0], [0.12, 0.18], [0.24, 0], [0.36, 0.28], [0.52, 0, 'hold'], [1, 0])),
  breathe: { scaleX: grow([0, 0], [0.5, 0.06], [1, 0]), scaleY: grow([0, 0], [0.5, 0.12], [1, 0]) },
  elastic: bothScales(grow([0, 0], [0.18, 0.3], [0.38, -0.15], [0.56, 0.1], [0.72, -0.04], [0.88, 0, 'hold'], [1, 0])),
  flip: { scaleX: mirror([0, 0], [0.5, -2], [1, 0]) },
  fade: { opacity: grow([0, -1], [0.5, 0], [1, -1]) },

  'fade-in': { opacity: appear() },
  'pop-in': { ...bothScales(grow([0, -1, 'ease-out'], [0.65, 0.16], [1, 0])), opacity: appear() },
  'slide-in-left': { x: arriveFrom(-1), opacity: appear() },
  'slide-in-right': { x: arriveFrom(1), opacity: appear() },
  'slide-in-up': { y: arriveFrom(-1), opacity: appear() },
  'slide-in-down': { y: arriveFrom(1), opacity: appear() },

  'fade-out': { opacity: vanish() },
  'pop-out': { ...bothScales(grow([0, 0, 'ease-out'], [0.28, 0.12, 'ease-in'], [1, -1])), opacity: vanish() },
  'slide-out-left': { x: leaveTo(-1), opacity: vanish() },
  'slide-out-right': { x: leaveTo(1), opacity: vanish() },
  'slide-out-up': { y: leaveTo(-1), opacity: vanish() },
  'slide-out-down': { y: leaveTo(1), opacity: vanish() },
};

/** A key as the table writes it: how far the movement has gone from rest, eased on both ends unless it says otherwise. */
type Mark = [place: number, part: number, easing?: EasingName];

function curve(marks: Mark[], valueAt: (part: number, measure: MotionMeasure) => number): MotionCurve {
  return (measure) =>
    marks.map(([place, part, easing = 'ease-in-out']) => ({ place, value: valueAt(part, measure), easing }));
}

/** Parts of the travel. */
function shift(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, travel }) => base + part * travel);
}

/** Parts of the size or the opacity at rest. −1 takes all of it away, and more strength can't take more. */
function grow(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => Math.max(0, 1 + part * strength) * base);
}

/** Like `grow`, on through nothing to the mirrored side. */
function mirror(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => (1 + part * strength) * base);
}

/** Degrees. */
function tilt(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength }) => base + part * strength);
}

/** Full turns, one to a cycle; the strength can only stop them. */
function revolve(...marks: Mark[]): MotionCurve {
  return curve(marks, (part, { base, strength, cycles }) => base + (strength ? part * 360 * cycles : 0));
}

/** A way round in 32 straight steps, back to exactly where it began. */
function circle(partAt: (angle: number) => number): Mark[] {
  return Array.from({ length: 33 }, (_, step) => [step / 32, 0.7 * partAt(((step % 32) * Math.PI) / 16), 'linear']);
}

function bothScales(scale: MotionCurve) {
  return { scaleX: scale, scaleY: scale };
}

function appear(): MotionCurve {
  return grow([0, -1, 'ease-out'], [1, 0]);
}

function vanish(): MotionCurve {
  return grow([0, 0, 'ease-in'], [1, -1]);
}

/** −1 is the left or the upper side, 1 the right or the lower one. */
function arriveFrom(side: number): MotionCurve {
  return shift([0, side, 'ease-out'], [1, 0]);
}

function leaveTo(side: number): MotionCurve {
  return shift([0, 0, 'ease-in'], [1, side]);
}
