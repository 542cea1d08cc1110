import type { AnimatableProperty } from '#animation/document';
import { clamp } from '#basics';
import { propertyRanges } from '../properties/propertyRanges';
import type { Size } from '../useElementSize';

export type PropertyValues = Partial<Record<AnimatableProperty, number>>;

/** What the properties become when they are dragged from `start` by pixels to the right and down. Of two, the second goes up and down. */
export function draggedPadValues(
  start: PropertyValues,
  properties: readonly AnimatableProperty[],
  { dx, dy, isFine }: { dx: number; dy: number; isFine: boolean },
  pad: Size,
  composition: Size,
): PropertyValues {
  const values: PropertyValues = {};
  for (const [k, property] of properties.entries()) {
    const [travel, extent] = k === 1 ? [dy, pad.height] : [dx, pad.width];
    const change = travel * changePerPixel(property, Math.max(120, extent), composition) * (isFine ? 0.1 : 1);
    const value = withinRange(property, (start[property] ?? 0) + change);
    values[property] = Number(value.toFixed(3));
  }
  return values;
}

export function withinRange(property: AnimatableProperty, value: number): number {
  return clamp(value, ...propertyRanges[property]);
}

/** Across the whole pad a layer goes across the whole composition. */
function changePerPixel(property: AnimatableProperty, extent: number, { width, height }: Size): number {
  const changes: Record<AnimatableProperty, number> = {
    x: width / extent,
    width: width / extent,
    anchorX: width / extent,
    y: height / extent,
    height: height / extent,
    anchorY: height / extent,
    scaleX: 1 / 150,
    scaleY: 1 / 150,
    rotation: 1,
    opacity: 0.5,
    strokeWidth: 0.5,
    cornerRadius: 0.5,
  };
  return changes[property];
}
