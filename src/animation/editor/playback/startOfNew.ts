import { isLayerActiveAt } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/**
 * Where a new layer begins, in seconds: at the playhead, or at the start while that stands behind the last frame, as it does once the film has ended, or where
 * nobody has put it.
 */
export function startOfNew({
  time,
  unaskedTime,
  view,
}: Pick<AnimationEditorState, 'time' | 'unaskedTime' | 'view'>): number {
  return unaskedTime === null && isLayerActiveAt({ inPoint: 0, outPoint: view.duration, exclusiveEnd: true }, time)
    ? time
    : 0;
}
