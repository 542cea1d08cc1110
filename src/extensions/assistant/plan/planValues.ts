/*
 * Holds the limits and the small zod schemas from which larger ones are put together, both for the
 * context that goes out and for the layer changes that come back. Ranges and name lists come from
 * the animation document where it defines them, so the two can't drift apart. The schemas check
 * values and, apart from the trimmed layer name, pass them on unchanged.
 */
import { z } from 'zod';
import { animatableProperties, easingNames, fileLayerRanges, forEachProperty, layerKinds } from '#animation/document';

export const aiLimits = {
  operations: 80,
  /** Signs of what the assistant says. */
  summary: 2000,
  keys: 1000,
  /** The points of one path. */
  points: 2000,
  attachments: 3,
  /** Bytes of JSON. */
  context: 240_000,
  response: 320_000,
} as const;

export const identifier = z.string().regex(/^[\w-]{1,100}$/);
/**
 * Hex colors have 3, 4, 6 or 8 digits, so #12345 is refused, as are color names other than the two
 * listed.
 */
export const color = z.string().regex(/^(#([\da-fA-F]{3,4}|[\da-fA-F]{6}|[\da-fA-F]{8})|transparent|none)$/);
export const kind = z.enum(layerKinds);
export const property = z.enum(animatableProperties);
export const easing = z.enum(easingNames);

export const between = (min: number, max: number) => z.number().min(min).max(max);
export const whole = (min: number, max: number) => z.int().min(min).max(max);

/**
 * The first and third numbers stay within 0 to 1; the second and fourth may overshoot on both
 * sides.
 */
export const bezier = z.tuple([between(0, 1), between(-2, 3), between(0, 1), between(-2, 3)]);

const coordinate = between(-100_000, 100_000);

/** A record of which any field may be absent. */
export function partly<Shape extends z.core.$ZodShape>(shape: Shape) {
  // An exactly optional field may be left out, but a field that is present with the value
  // undefined is refused.
  const fields = Object.entries(shape).map(([name, field]) => [name, z.exactOptional(field)]);
  // Object.fromEntries loses the field names from the type, so the cast restores them. Unknown
  // fields are refused, not dropped.
  return z.strictObject(Object.fromEntries(fields) as { [Field in keyof Shape]: z.ZodExactOptional<Shape[Field]> });
}

export const point = z.strictObject({
  x: coordinate,
  y: coordinate,
  inX: coordinate.exactOptional(),
  inY: coordinate.exactOptional(),
  outX: coordinate.exactOptional(),
  outY: coordinate.exactOptional(),
});

/**
 * A letter, then up to 39 letters or digits: 40 characters at most, in either case.
 */
export const effectParameter = z.string().regex(/^[a-z][a-z\d]{0,39}$/i);
export const effectParams = z.record(effectParameter, z.union([between(-360_000, 360_000), color]));

/** The fields of a layer that a plan may set. */
export const layerChanges = partly({
  ...forEachProperty((property) => between(...fileLayerRanges[property])),
  name: z.string().trim().min(1).max(140),
  fill: color,
  stroke: color,
  visible: z.boolean(),
  points: z.array(point).max(aiLimits.points),
  closed: z.boolean(),
  sides: whole(3, 64),
  inPoint: between(0, 180),
  outPoint: between(0, 180),
  fillRule: z.enum(['nonzero', 'evenodd']),
  strokeLinecap: z.enum(['butt', 'round', 'square']),
  strokeLinejoin: z.enum(['miter', 'round', 'bevel']),
  clipToRoundedBounds: z.boolean(),
});
