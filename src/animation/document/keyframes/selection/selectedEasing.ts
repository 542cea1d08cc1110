import type { AnimationProject } from '../../project/AnimationProject';
import type { EasingName, KeyBezier, Keyframe } from '../Keyframe';
import type { KeyRef } from './KeyRef';
import { resolveKeyRefs } from './resolveKeyRefs';
import { editSelectedTracks, selectedTracks } from './selectedTracks';

/** Gives all selected keys one easing. Without a `bezier` they lose their own; "hold" never has one. */
export function setSelectedEasing(
  project: AnimationProject,
  refs: readonly KeyRef[],
  easing: EasingName,
  bezier?: KeyBezier,
): AnimationProject {
  const curve = easing === 'hold' ? undefined : bezier;
  return editSelectedTracks(project, selectedTracks(project, refs), (layer, { property, track, selected }) => {
    const eased = track.map((key) => (selected.has(key) ? withEasing(key, easing, curve) : key));
    const isSame = eased.every((key, k) => key === track[k]);
    return isSame ? layer : { ...layer, tracks: { ...layer.tracks, [property]: eased } };
  });
}

/** Switches one key between "linear" and eased on both ends. */
export function toggleKeyEasing(project: AnimationProject, ref: KeyRef): AnimationProject {
  const isLinear = resolveKeyRefs(project, [ref]).some(({ key }) => key.easing === 'linear' && !key.bezier);
  return setSelectedEasing(project, [ref], isLinear ? 'ease-in-out' : 'linear');
}

/** Makes all selected keys hold, or all linear when all of them hold. */
export function toggleHoldEasing(project: AnimationProject, refs: readonly KeyRef[]): AnimationProject {
  const allHold = resolveKeyRefs(project, refs).every(({ key }) => key.easing === 'hold');
  return setSelectedEasing(project, refs, allHold ? 'linear' : 'hold');
}

/** The key itself when it is eased so already. */
function withEasing(key: Keyframe, easing: EasingName, bezier: KeyBezier | undefined): Keyframe {
  if (key.easing === easing && String(key.bezier) === String(bezier)) return key;
  const { bezier: _, ...plain } = key;
  return bezier ? { ...plain, easing, bezier: [...bezier] } : { ...plain, easing };
}
