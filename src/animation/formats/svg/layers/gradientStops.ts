/*
 * Reads the colour, opacity and position of gradient stops from a list of gradients in order of
 * preference. A style declaration wins over the attribute of the same name, and values outside 0
 * to 1 are clamped.
 */
import { clamp, type GradientStop, type PreservedSvgElement } from '#animation/document';
import { childElements } from '../childElements';
import { parseSvgColor } from '../style/parseSvgColor';
import { parseSvgCoordinate, parseSvgLength } from '../style/parseSvgLength';
import { readSvgStyleDeclarations } from '../style/readSvgStyleDeclarations';

/** The stops of the first gradient that has any, under a paint's opacity. None lies before the one above it. */
export function gradientStops(gradients: readonly PreservedSvgElement[], opacity: number): GradientStop[] {
  const lists = gradients.map((gradient) => childElements(gradient).filter(({ tag }) => tag === 'stop'));
  const stops = lists.find((list) => list.length) ?? [];
  let offset = 0;
  return stops.map((stop) => {
    const declared = (name: string) => readSvgStyleDeclarations(stop).get(name) || stop.attrs[name];
    // The running maximum keeps offsets from falling: 0.2, 0.6, 0.4 become 0.2, 0.6, 0.6. The
    // clamp comes first, so one offset above 1 can't push later stops beyond the end.
    offset = Math.max(offset, clamp(parseSvgCoordinate(stop.attrs.offset ?? '0', 1), 0, 1));
    const written = declared('stop-color') ?? '#000000';
    const color = parseSvgColor(/^currentcolor$/i.test(written) ? (declared('color') ?? '#000000') : written);
    return {
      offset,
      color: color === 'transparent' ? '#00000000' : color,
      opacity: opacity * clamp(parseSvgLength(declared('stop-opacity'), 1), 0, 1),
    };
  });
}
