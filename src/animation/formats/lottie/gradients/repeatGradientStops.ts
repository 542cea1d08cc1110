/*
 * Writes a repeating or reflecting gradient as one plain list of stops: copies of a single period
 * are laid side by side and squeezed into offsets 0 to 1.
 */
import type { GradientStop, Layer, LayerGradient } from '#animation/document';

const mostStops = 2048;

/** The stops of a gradient that is written once over all the periods from `first` up to `end`. */
export function repeatGradientStops(
  { name }: Layer,
  { spread, stops }: LayerGradient,
  [first, end]: [first: number, end: number],
): readonly GradientStop[] {
  if (spread === 'pad') return stops;
  const period = withBothEnds(stops);
  if (period.length * (end - first) > mostStops)
    throw new Error(
      `«${name}»: SVG ${spread} gradient requires more than 2048 color stops; simplify its repetitions before vector export.`,
    );
  const turned = period.map((stop) => ({ ...stop, offset: 1 - stop.offset })).reverse();
  return Array.from({ length: end - first }, (_, index) => {
    // Parity goes by the period's own number, not its place in the list: from -1 up to 2, periods
    // -1 and 1 are turned. In JavaScript -1 % 2 is -1, hence the test against 0.
    const isTurned = spread === 'reflect' && (first + index) % 2 !== 0;
    return (isTurned ? turned : period).map((stop) => ({ ...stop, offset: (index + stop.offset) / (end - first) }));
  }).flat();
}

/**
 * Needs at least one stop. Without stops at 0 and 1, colours would blend across the seam between
 * two copies.
 */
function withBothEnds(stops: readonly GradientStop[]): GradientStop[] {
  const first = stops[0];
  const last = stops[stops.length - 1];
  return [
    ...(first.offset > 0 ? [{ ...first, offset: 0 }] : []),
    ...stops,
    ...(last.offset < 1 ? [{ ...last, offset: 1 }] : []),
  ];
}
