/*
 * Paints a node's own look from back to front on one canvas, so the order of the calls decides
 * what covers what. A boolean operation is drawn by its own function and leaves before the
 * effects.
 */
import { type DesignNode, NODES_WITHOUT_SHADOWS } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { drawEffectsBehind, drawEffectsInFront } from '../effects/drawEffects';
import { drawNodeFills } from '../paints/drawNodeFills';
import { drawNodeStrokes } from '../strokes/drawNodeStrokes';
import { hasStrokeBelow } from '../strokes/hasStrokeBelow';
import { drawBooleanOperation } from './drawBooleanOperation';

/** What a node itself shows, without its children. */
export function drawNodeContent(context: DrawContext, node: DesignNode): void {
  if (node.type === 'BOOLEAN_OPERATION') {
    drawBooleanOperation(context, node);
    return;
  }
  const hasEffects = !NODES_WITHOUT_SHADOWS.has(node.type);
  if (hasEffects) drawEffectsBehind(context, node);
  // The strokes of a text on a path show around its letters.
  const isStrokeBelow = node.textPathData !== null || hasStrokeBelow(node);
  // Strokes are drawn once, either before the fills, which then cover them, or after.
  if (isStrokeBelow) drawNodeStrokes(context, node);
  drawNodeFills(context, node);
  if (!isStrokeBelow) drawNodeStrokes(context, node);
  if (hasEffects) drawEffectsInFront(context, node);
}
