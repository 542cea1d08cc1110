import type { EffectFilters } from '../EffectFilter';
import { filterMarkup } from '../filterBlocks';
import { isZero } from '../isZero';
import { unitVector } from '../unitVector';

/** A blur along one direction: browsers blur fast along the axes of a filter, so these turn with the smear. */
export const directionalSmear: EffectFilters['directional-smear'] = {
  isNeutral: isZero('length'),
  expandMargin: ({ numbers: { length, angle } }) =>
    Math.ceil(3 * deviation(length) * Math.max(...unitVector(angle).map(Math.abs))),
  turn: ({ numbers: { angle } }) => angle,
  primitives: ({ numbers: { length } }) => svg`<feGaussianBlur stdDeviation="${[deviation(length), 0]}"/>`,
};

/** The standard deviation of points that are spread evenly over the length. */
function deviation(length: number): number {
  return length / Math.sqrt(12);
}

const svg = filterMarkup(8);
