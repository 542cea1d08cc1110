import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { keptRawFields } from '../source/keptRawFields';

const usualWeight = 1;

/** Files say a stroke's weight and side once for all paints. */
export function writeStrokeBase(node: DesignNode): Fig.NodeChange {
  const { strokes, strokeWeight, strokeAlign } = node;
  if (strokes.length) return { strokeWeight: strokes[0].weight, strokeAlign: strokes[0].align };
  const kept = keptRawFields(node);
  return {
    ...((strokeWeight !== usualWeight || 'strokeWeight' in kept) && { strokeWeight }),
    ...((strokeAlign !== 'CENTER' || 'strokeAlign' in kept) && { strokeAlign }),
  };
}
