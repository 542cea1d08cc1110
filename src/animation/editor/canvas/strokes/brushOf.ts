import { type Layer, propertyValueAt } from '#animation/document';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { lacksStrokeColor } from '../../values/withValuesAt';
import { inkOn, lineInk } from '../paths/inkOn';

export type Brush = Pick<Layer, 'stroke' | 'strokeWidth'>;

export const firstBrush: Brush = { stroke: lineInk, strokeWidth: 4 };

/** A layer that was drawn by hand. */
export interface DrawnStroke {
  id: string;
  /** The colour that it got for its ground; absent where somebody had chosen one. */
  ink?: string;
}

/**
 * What draws the next stroke: one as wide as the last that is left of this drawing, and in its colour if somebody has chosen that. What can't be seen isn't
 * carried on.
 */
export function brushOf({ drawnStrokes, view, time, penGround }: AnimationEditorState): Brush & { ink?: string } {
  const drawn = drawnStrokes.findLast(({ id }) => view.layers.some((layer) => layer.id === id));
  const last = view.layers.find(({ id }) => id === drawn?.id);
  const strokeWidth = (last && propertyValueAt(last, 'strokeWidth', time)) || firstBrush.strokeWidth;
  if (last && last.stroke !== drawn?.ink && !lacksStrokeColor(last)) return { stroke: last.stroke, strokeWidth };
  const ink = inkOn(penGround, firstBrush.stroke);
  return { stroke: ink, strokeWidth, ink };
}
