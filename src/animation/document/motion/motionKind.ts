import type { Keyframe } from '../keyframes/Keyframe';
import { keyMaker } from '../keyframes/keyMaker';
import { findMotionPreset, type MotionPreset } from './motionPresets';

/** What each transition does with its layer. */
const transitions = {
  'blur-in': 'entrance',
  'blur-out': 'exit',
  'zoom-through': 'exit',
  'capsule-expand': 'entrance',
  'capsule-collapse': 'exit',
  'light-sweep': 'motion',
  'smooth-slide': 'entrance',
} as const satisfies Record<string, MotionPreset['category']>;

export type TransitionId = keyof typeof transitions;

const transitionKinds: ReadonlyMap<string, MotionPreset['category']> = new Map(Object.entries(transitions));

/** Whether a key belongs to a ready entrance, to an exit or to a motion that goes on; nothing for one that somebody has set. */
export function motionKind(key: Keyframe): MotionPreset['category'] | undefined {
  const maker = keyMaker(key);
  return maker === undefined ? undefined : (findMotionPreset(maker)?.category ?? transitionKinds.get(maker));
}
