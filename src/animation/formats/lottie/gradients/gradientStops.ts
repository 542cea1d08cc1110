import type { GradientStop } from '#animation/document';
import { requireHexColor } from '../shapes/requireHexColor';
import { still } from '../shapes/shapeItems';

/** A gradient's stops as Lottie lists them: all colours, then all opacities, each with its offset. */
export function gradientStops(stops: readonly GradientStop[]) {
  const placed = stops.flatMap((stop, k) => [
    placedStop(stop),
    ...(k + 1 < stops.length ? stepsBetween(stop, stops[k + 1]) : []),
  ]);
  const offsets = offsetsApart(placed.map(({ offset }) => offset));
  const data = [
    ...placed.flatMap(({ rgba: [red, green, blue] }, k) => [offsets[k], red, green, blue]),
    ...placed.flatMap(({ rgba: [, , , alpha] }, k) => [offsets[k], alpha]),
  ];
  return { p: placed.length, k: still(data) };
}

/** The colour with the stop's own opacity in it, all from 0 to 1. */
export function stopColor({ color, opacity }: GradientStop): number[] {
  const [red, green, blue, alpha] = requireHexColor(color);
  return [red, green, blue, alpha * opacity];
}

interface PlacedColor {
  offset: number;
  rgba: number[];
}

function placedStop(stop: GradientStop): PlacedColor {
  return { offset: stop.offset, rgba: stopColor(stop) };
}

/**
 * Players disagree about colours on the way between stops of different colour and opacity. Some stops on the way settle it.
 * They stand on whole percents, to which lottie-web rounds them.
 */
function stepsBetween(from: GradientStop, to: GradientStop): PlacedColor[] {
  const [start, end] = [stopColor(from), stopColor(to)];
  const [red, green, blue, alpha] = start.map((value, k) => Math.abs(value - end[k]));
  // They disagree by a quarter of this, which nobody sees where it is small.
  if (Math.max(red, green, blue) * alpha < 1 / 32) return [];
  const steps: PlacedColor[] = [];
  const length = to.offset - from.offset;
  const stride = Math.max(1, Math.round(length * 12));
  for (let percent = Math.floor(from.offset * 100) + stride; percent / 100 < to.offset - 0.001; percent += stride) {
    const progress = (percent / 100 - from.offset) / length;
    steps.push({ offset: percent / 100, rgba: start.map((value, k) => value + (end[k] - value) * progress) });
  }
  return steps;
}

/** A player loses the opacity of stops that share an offset. Here they lie apart by just enough to survive three decimals, as long as there is room. */
function offsetsApart(offsets: number[]): number[] {
  const gap = Math.min(0.0011, 1 / offsets.length);
  const apart = [...offsets];
  for (let k = 1; k < apart.length; k++) apart[k] = Math.max(apart[k], apart[k - 1] + gap);
  return apart.map((offset, k) => Math.max(0, Math.min(offset, 1 - gap * (apart.length - 1 - k))));
}
