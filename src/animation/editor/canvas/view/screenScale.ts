import type { AnimationEditorState } from '../../AnimationEditorState';
import { wholeScale } from './fitBoundsInView';

/** Screen pixels to a composition unit, as the canvas is shown now. */
export function screenScale({
  view,
  stageSize,
  zoom,
}: Pick<AnimationEditorState, 'view' | 'stageSize' | 'zoom'>): number {
  return Math.max(0.001, wholeScale(view, stageSize) * zoom);
}
