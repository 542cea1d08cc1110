import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { screenScale } from './screenScale';

/** Where points of the edited composition are shown, in pixels from the canvas area's upper left corner. */
export function toScreen(
  state: Pick<AnimationEditorState, 'view' | 'stageSize' | 'zoom' | 'pan'>,
): (point: Vector) => Vector {
  const { view, stageSize, pan } = state;
  const scale = screenScale(state);
  const left = stageSize.width / 2 + pan[0] - (view.width / 2) * scale;
  const top = stageSize.height / 2 + pan[1] - (view.height / 2) * scale;
  return ([x, y]) => [left + x * scale, top + y * scale];
}
