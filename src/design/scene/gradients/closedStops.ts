import type { Color } from '../paints/Color';
import type { GradientStop } from '../paints/Paint';

/** The stops of an angular gradient for one whole turn: past the last one, its colours go on to the first. */
export function closedStops(stops: readonly GradientStop[]): readonly GradientStop[] {
  const [first] = stops;
  const last = stops[stops.length - 1];
  const gap = 1 - last.position + first.position;
  if (!(gap > 0)) return stops;
  const color = mixColors(last.color, first.color, (1 - last.position) / gap);
  return [{ color, position: 0 }, ...stops, { color, position: 1 }];
}

/** A colour between two others; 0 is the first. */
export function mixColors(from: Color, to: Color, share: number): Color {
  const between = (channel: keyof Color) => from[channel] + (to[channel] - from[channel]) * share;
  return { r: between('r'), g: between('g'), b: between('b'), a: between('a') };
}
