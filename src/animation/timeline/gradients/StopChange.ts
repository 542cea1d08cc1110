import type { GradientStop, LayerGradient } from '#animation/document';
import { clamp } from '#basics';
import { normalizeHexColor } from '#platform';
import { sampleGradientAt, stopOpacity } from './sampleGradientAt';

/** A changed gradient with the stop that is to be chosen now. */
export interface StopChange {
  gradient: LayerGradient;
  index: number;
}

export const maxGradientStops = 64;

/** Adds a stop that changes nothing yet: at `offset`, or in the middle of the widest gap. */
export function addGradientStop(gradient: LayerGradient, offset = widestGap(gradient)): StopChange {
  if (gradient.stops.length >= maxGradientStops) return { gradient, index: 0 };
  return withStop(gradient, sampleGradientAt(gradient, offset));
}

/** An alpha that the stop's colour had becomes part of its opacity. */
export function updateGradientStop(gradient: LayerGradient, index: number, changes: Partial<GradientStop>): StopChange {
  const stop = gradient.stops[index];
  if (!stop) return { gradient, index: 0 };
  const { offset = stop.offset, color, opacity = stopOpacity(stop) } = changes;
  const changed = { ...stop, offset: Number.isFinite(offset) ? clamp(offset, 0, 1) : stop.offset };
  if (color !== undefined || changes.opacity !== undefined) {
    changed.color = normalizeHexColor(color ?? stop.color);
    changed.opacity = Number.isFinite(opacity) ? clamp(opacity, 0, 1) : stopOpacity(stop);
  }
  return withStop(gradient, changed, index);
}

/** The last two stops stay. */
export function removeGradientStop(gradient: LayerGradient, index: number): StopChange {
  const { stops } = gradient;
  if (stops.length <= 2 || !stops[index]) return { gradient, index };
  return {
    gradient: { ...gradient, stops: stops.filter((_, place) => place !== index) },
    index: Math.min(index, stops.length - 2),
  };
}

/** Puts the stop at `index`, or after all others, and sorts them by offset. */
function withStop(gradient: LayerGradient, stop: GradientStop, index = gradient.stops.length): StopChange {
  const { stops } = gradient;
  const sorted = [...stops.slice(0, index), stop, ...stops.slice(index + 1)].sort((a, b) => a.offset - b.offset);
  return { gradient: { ...gradient, stops: sorted }, index: sorted.indexOf(stop) };
}

function widestGap({ stops }: LayerGradient): number {
  const edges = [0, ...stops.map(({ offset }) => offset), 1];
  const gaps = edges.slice(1).map((edge, k) => edge - edges[k]);
  const widest = gaps.indexOf(Math.max(...gaps));
  return (edges[widest] + edges[widest + 1]) / 2;
}
