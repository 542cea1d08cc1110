/*
 * Reads SVG transform lists into six-number matrices and multiplies such matrices.
 * `readTransformList` goes from left to right and joins each function that `readFunction` finds in
 * the table to what came before.
 */
import type { Affine } from '../../lottie/gradients/affine';
import { rememberByElement } from '../rememberByElement';
import { parseSvgLengths } from '../style/parseSvgLength';

export const identity: Affine = [1, 0, 0, 1, 0, 0];

/** One transform that does `first` and then `then`. */
export function joinTransforms(then: Affine, first: Affine): Affine {
  // With a translation by 10,0 as `then` and a scaling by 2 as `first`, the point 1,0 goes to 2,0
  // and on to 12,0. Swapped, it would end at 22,0.
  const [a, b, c, d, e, f] = then;
  const [g, h, i, j, k, l] = first;
  return [a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f];
}

export function translation(x: number, y: number): Affine {
  return [1, 0, 0, 1, x, y];
}

export function scaling(x: number, y: number): Affine {
  return [x, 0, 0, y, 0, 0];
}

/** The element's own transform. */
export const ownTransform = rememberByElement(({ attrs }) => readTransformList(attrs.transform));

/** A list of transform functions, of which the last one acts first. */
export function readTransformList(text = ''): Affine {
  let whole = identity;
  const rest = text.replace(/([a-z]{1,9})\s*\(([^()]*)\)/gi, (_, name: string, values: string) => {
    whole = joinTransforms(whole, readFunction(name, parseSvgLengths(values)));
    return '';
  });
  // Each function that was read has been replaced by nothing, so whatever is left besides spaces
  // and commas is an error.
  if (/[^\s,]/.test(rest)) throw new Error('Invalid SVG transform.');
  return whole;
}

function readFunction(name: string, values: number[]): Affine {
  // A name such as `toString` would otherwise find what every object inherits.
  const read = Object.hasOwn(functions, name) ? functions[name] : undefined;
  if (!read?.counts.includes(values.length)) throw new Error('Invalid SVG transform.');
  return read.transform(...values);
}

const functions: Record<string, { counts: number[]; transform(...values: number[]): Affine }> = {
  matrix: { counts: [6], transform: (...matrix) => matrix },
  translate: { counts: [1, 2], transform: (x, y = 0) => translation(x, y) },
  scale: { counts: [1, 2], transform: (x, y = x) => scaling(x, y) },
  rotate: {
    counts: [1, 3],
    // The last two numbers keep the centre in place: `rotate(90 10 0)` ends in 10 and -10, which
    // brings 10,0 back to 10,0.
    transform(degrees, x = 0, y = 0) {
      const [cos, sin] = [Math.cos(radians(degrees)), Math.sin(radians(degrees))];
      return [cos, sin, -sin, cos, x - cos * x + sin * y, y - sin * x - cos * y];
    },
  },
  skewX: { counts: [1], transform: (degrees) => [1, 0, Math.tan(radians(degrees)), 1, 0, 0] },
  skewY: { counts: [1], transform: (degrees) => [1, Math.tan(radians(degrees)), 0, 1, 0, 0] },
};

function radians(degrees: number): number {
  return (degrees * Math.PI) / 180;
}
