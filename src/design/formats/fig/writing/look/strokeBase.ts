import type { DesignNode, Stroke } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

const usualWeight = 1;

/** Files say a stroke's weight and side once for all paints. */
export function writeStrokeBase(node: DesignNode): Fig.NodeChange {
  const { strokes, strokeWeight, strokeAlign } = node;
  if (strokes.length) return { strokeWeight: strokes[0].weight, strokeAlign: strokes[0].align };
  return {
    ...(strokeWeight !== usualWeight && { strokeWeight }),
    ...(strokeAlign !== 'CENTER' && { strokeAlign }),
  };
}

/** How thick each stroke is and where it runs, for what files have no name for; null where all are like the first. */
export function ownStrokeShapes({ strokes }: DesignNode): readonly Pick<Stroke, 'weight' | 'align'>[] | null {
  const [first] = strokes;
  const isAlike = ({ weight, align }: Stroke) => weight === first.weight && align === first.align;
  return strokes.every(isAlike) ? null : strokes.map(({ weight, align }) => ({ weight, align }));
}
