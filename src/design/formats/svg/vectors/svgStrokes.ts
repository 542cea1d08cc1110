import type { Color, DesignNode, Paint, Stroke, StrokeCap, StrokeJoin } from '#design/scene';

/** A stroke as SVG describes it. Caps and joins that it doesn't know are its usual ones. */
export function svgStrokePaint(color: Color, weight: number, svgCap: string, svgJoin: string): Stroke {
  return {
    type: 'SOLID',
    color,
    weight,
    opacity: 1,
    visible: true,
    align: 'CENTER',
    cap: caps.get(svgCap) ?? 'NONE',
    join: joins.get(svgJoin) ?? 'MITER',
  };
}

const caps: ReadonlyMap<string, StrokeCap> = new Map([
  ['round', 'ROUND'],
  ['square', 'SQUARE'],
]);

const joins: ReadonlyMap<string, StrokeJoin> = new Map([
  ['round', 'ROUND'],
  ['bevel', 'BEVEL'],
]);

export function strokeEndsOf({ cap = 'NONE', join = 'MITER' }: Stroke): Pick<DesignNode, 'strokeCap' | 'strokeJoin'> {
  return { strokeCap: cap, strokeJoin: join };
}

/** What a vector has of a path. */
export function vectorPaintProperties({
  fills,
  strokes,
}: {
  readonly fills: readonly Paint[];
  readonly strokes: readonly Stroke[];
}): Partial<DesignNode> {
  return { fillGeometry: [], fills, strokes, ...(strokes.length && strokeEndsOf(strokes[0])) };
}
