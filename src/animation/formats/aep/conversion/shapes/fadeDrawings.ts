import { applyOpacityToColor } from '#basics';
import { isNearZero } from '../aepProperties';
import { type LayerScope, noteIssue } from '../ConversionScope';
import type { AepDrawing } from './AepDrawing';

/** What a group draws, at the group's opacity in percent. Only a single colour can fade by itself as it does in a group. */
export function fadeDrawings(drawings: AepDrawing[], opacity: number, scope: LayerScope): AepDrawing[] {
  if (isNearZero(opacity - 100)) return drawings;
  const isOneColor = drawings.every(({ paint }) => paint.fill === 'none' || paint.stroke === 'none');
  if (drawings.length > 1 || !isOneColor || !(opacity >= 0 && opacity <= 100)) {
    noteIssue(scope, 'vector-group-style', { property: 'ADBE Vector Group Opacity' });
    return drawings;
  }
  const fade = (color: string) => applyOpacityToColor(color, opacity / 100);
  return drawings.map(({ outlines, paint }) => ({
    outlines,
    paint: { ...paint, fill: fade(paint.fill), stroke: fade(paint.stroke) },
  }));
}
