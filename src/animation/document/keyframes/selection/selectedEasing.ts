import type { AnimationProject } from '../../project/AnimationProject';
import { easingCurves } from '../easing';
import type { EasingName, KeyBezier, Keyframe } from '../Keyframe';
import { withCurve } from '../withCurve';
import type { AnyKeyRef } from './KeyRef';
import { resolveKeyRefs } from './resolveKeyRefs';
import { editSelectedTracks, selectedTracks } from './selectedTracks';
import { withTrackOfKey } from './trackOfKey';

/** Gives all selected keys one easing. Without a `bezier` they lose their own; "hold" is given none. */
export function setSelectedEasing(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  easing: EasingName,
  bezier?: KeyBezier,
): AnimationProject {
  const curve = easing === 'hold' ? undefined : bezier;
  return changeSelectedKeys(project, refs, (key) => withEasing(key, easing, curve));
}

/** Switches keys between "linear" and eased on both ends, all to what the last one becomes. */
export function toggleKeyEasing(project: AnimationProject, ...refs: readonly AnyKeyRef[]): AnimationProject {
  const isLinear = resolveKeyRefs(project, refs.slice(-1)).some(({ key }) => key.easing === 'linear' && !key.bezier);
  return setSelectedEasing(project, refs, isLinear ? 'ease-in-out' : 'linear');
}

/** Makes all selected keys hold, or none when all of them do. Keys that hold keep their curve for afterwards. */
export function toggleHoldEasing(project: AnimationProject, refs: readonly AnyKeyRef[]): AnimationProject {
  const allHold = resolveKeyRefs(project, refs).every(({ key }) => key.easing === 'hold');
  return changeSelectedKeys(project, refs, allHold ? withoutHold : withHold);
}

function withHold(key: Keyframe): Keyframe {
  if (key.easing === 'hold') return key;
  const bezier = key.bezier ?? (key.easing === 'linear' ? undefined : easingCurves[key.easing]);
  return { ...key, easing: 'hold', ...(bezier && { bezier }) };
}

function withoutHold(key: Keyframe): Keyframe {
  return key.bezier ? withCurve(key, key.bezier) : { ...key, easing: 'linear' };
}

function changeSelectedKeys(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  change: (key: Keyframe) => Keyframe,
): AnimationProject {
  return editSelectedTracks(project, selectedTracks(project, refs), (layer, { ref, track, selected }) => {
    const changed = track.map((key) => (selected.has(key) ? change(key) : key));
    const isSame = changed.every((key, k) => key === track[k]);
    return isSame ? layer : withTrackOfKey(layer, ref, changed);
  });
}

/** The key itself when it is eased so already. */
function withEasing(key: Keyframe, easing: EasingName, bezier: KeyBezier | undefined): Keyframe {
  if (key.easing === easing && String(key.bezier) === String(bezier)) return key;
  const { bezier: _, ...plain } = key;
  return bezier ? { ...plain, easing, bezier: [...bezier] } : { ...plain, easing };
}
