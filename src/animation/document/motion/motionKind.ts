import type { Keyframe } from '../keyframes/Keyframe';
import { keyMaker } from '../keyframes/keyMaker';
import { findMotionPreset, type MotionPreset } from './motionPresets';

/** What each transition does with its layer. */
export const transitionKinds = {
  'blur-in': 'entrance',
  'blur-out': 'exit',
  'zoom-through': 'exit',
  'capsule-expand': 'entrance',
  'capsule-collapse': 'exit',
  'light-sweep': 'motion',
  'smooth-slide': 'entrance',
} as const satisfies Record<string, MotionPreset['category']>;

export type TransitionId = keyof typeof transitionKinds;

/** Whether a key belongs to a ready entrance, to an exit or to a motion that goes on; nothing for one that somebody has set. */
export function motionKind(key: Keyframe): MotionPreset['category'] | undefined {
  const maker = keyMaker(key);
  if (maker === undefined) return undefined;
  return isTransition(maker) ? transitionKinds[maker] : findMotionPreset(maker)?.category;
}

export function isTransition(maker = ''): maker is TransitionId {
  return Object.hasOwn(transitionKinds, maker);
}
