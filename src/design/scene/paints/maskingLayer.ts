import { solidPaint, WHITE } from '../defaults/paints';
import type { DesignNode } from '../nodes/DesignNode';

/** A mask as it lets others show: one that masks by its outline does so whatever it looks like. */
export function maskingLayer(mask: DesignNode): DesignNode {
  const isOutline = mask.maskType === 'VECTOR' || mask.maskType === 'OUTLINE';
  if (!isOutline) return mask;
  const fills = mask.type === 'GROUP' ? [] : [white];
  return { ...mask, fills, strokes: [], effects: [], opacity: 1, boundVariables: {} };
}

const white = solidPaint(WHITE);
