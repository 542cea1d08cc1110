/*
 * Filters the shape library by category and search text. The order is settled once, when the
 * module loads, and filtering keeps it. Names are translated at each search, so a shape is found
 * by its untranslated name as well as by the one in the current language.
 */
import { type LibraryShape, shapeGenerators } from '#animation/document';
import { textMatches } from '#basics';
import { translate } from '#platform';

export type ShapeCategory = 'all' | LibraryShape['category'];

/** The library's shapes of a category, the most used ones first, whose name, id or keywords contain the query. */
export function findShapes(category: ShapeCategory, query: string): LibraryShape[] {
  return orderedShapes.filter(
    (shape) =>
      (category === 'all' || shape.category === category) &&
      textMatches([shape.name, translate(shape.name), shape.id, shape.keywords].join(' '), query),
  );
}

const firstShapes = [
  'ellipse',
  'rounded-square',
  'plus',
  'arc',
  'triangle',
  'speech-bubble',
  'sector',
  'hexagon',
  'flower-five',
  'arrow-diagonal',
  'trapezoid',
  'parallelogram',
  'square',
  'star',
  'diagonal-line',
  'arrow-right',
  'l-corner',
  'diamond',
];

/**
 * `toSorted` leaves the library itself as it is, and equal places keep the library's order. This
 * runs while the module loads, so `firstShapes` has to stand above it.
 */
const orderedShapes = shapeGenerators.toSorted((a, b) => placeOf(a) - placeOf(b));

function placeOf({ id }: LibraryShape): number {
  // "ellipse" gets 0 and "diamond" 17; an id that isn't listed gets 18 and so comes after all of
  // these.
  const place = firstShapes.indexOf(id);
  return place < 0 ? firstShapes.length : place;
}
