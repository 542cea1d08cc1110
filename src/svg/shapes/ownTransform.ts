/*
 * Turns the text of a transform attribute into one affine matrix. readTransformList cuts the
 * functions out of the text from left to right, readFunction checks each against the table and
 * builds its matrix, and joining them in that order makes the last one act first. Text without
 * functions gives the identity.
 */
import { type Affine, identity, joinAffines, radians, rotation, scaling, translation } from '#basics';
import { rememberByElement } from '../rememberByElement';
import { parseSvgLengths } from '../style/parseSvgLength';

/** The element's own transform. */
export const ownTransform = rememberByElement(({ attrs }) => readTransformList(attrs.transform));

/** A list of transform functions, of which the last one acts first. */
export function readTransformList(text = ''): Affine {
  let whole = identity;
  const rest = text.replace(/([a-z]{1,9})\s*\(([^()]*)\)/gi, (_, name: string, values: string) => {
    whole = joinAffines(whole, readFunction(name, parseSvgLengths(values)));
    return '';
  });
  // Only spaces and commas may remain: "scale(2) foo" leaves "foo" and throws.
  if (/[^\s,]/.test(rest)) throw new Error('Invalid SVG transform.');
  return whole;
}

function readFunction(name: string, values: number[]): Affine {
  // Names inherited from Object, such as "constructor", must not count as functions. Case matters
  // here, though the pattern above accepts either.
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
    // Read from the right: the centre moves to the origin, the turn happens there, and the centre
    // moves back.
    transform: (degrees, x = 0, y = 0) =>
      [translation(x, y), rotation(degrees), translation(-x, -y)].reduce(joinAffines),
  },
  skewX: { counts: [1], transform: (degrees) => [1, 0, Math.tan(radians(degrees)), 1, 0, 0] },
  skewY: { counts: [1], transform: (degrees) => [1, Math.tan(radians(degrees)), 0, 1, 0, 0] },
};
