/*
 * Finds the one image within a pattern and works out where it lies on the shape that the pattern
 * fills. The search goes down through groups and links, gathering transforms on its way; the
 * shape's own box then turns shares of that box into lengths. The result is a picture, its
 * placement and whether it repeats, from which an image paint can be made.
 */
import { type Affine, identity, joinAffines, scaling, translation } from '#basics';
import {
  childElements,
  elementNamedBy,
  linkedElement,
  ownTransform,
  type PreservedSvgElement,
  readTransformList,
} from '#svg';
import type { SvgPicture } from './readSvgPicture';
import { leadingNumber } from './SvgPresentation';
import { boxWithin, type ShownElement, type SvgWalk } from './walkSvg';

export interface PatternPicture {
  readonly picture: SvgPicture;
  /** From the coordinates of its own element to the drawing's box. */
  readonly transform: Affine;
  /** Whether it is repeated. */
  readonly isTiled: boolean;
}

/** The picture that fills a shape by a pattern, as most drawing programs write photos; nothing for patterns of other things. */
export function patternPicture(walk: SvgWalk, shape: ShownElement, fill: string): PatternPicture | undefined {
  const pattern = elementNamedBy(walk, fill, ['pattern']);
  const inner = pattern && pictureIn(walk, pattern);
  const box = inner && boxWithin(shape.transform, [shape]);
  // The paint reader counts a pattern given up here among what is omitted.
  if (!box || pattern.attrs.viewBox) return undefined;
  const { patternUnits, patternContentUnits, patternTransform } = pattern.attrs;
  const isOfBox = patternUnits !== 'userSpaceOnUse';
  // A percentage becomes a share, so "50%" and "0.5" both give 0.5; a missing length counts as 0.
  const lengthOf = (name: string) =>
    (leadingNumber(pattern.attrs[name]) ?? 0) / (pattern.attrs[name]?.endsWith('%') ? 100 : 1);
  const corner = isOfBox
    ? translation(box.x + lengthOf('x') * box.width, box.y + lengthOf('y') * box.height)
    : translation(lengthOf('x'), lengthOf('y'));
  const content = patternContentUnits === 'objectBoundingBox' ? scaling(box.width, box.height) : identity;
  // The last step applies first: from the image out through content units, the tile's corner and
  // the pattern's transform to the shape's. Another order would scale or turn the offsets too.
  const steps = [shape.transform, readTransformList(patternTransform), corner, content, inner.transform];
  // The size a tile needs to reach the far edges. In user space, a box from x 10 with width 100
  // needs 110 from a tile that starts at 0.
  const [width, height] = isOfBox ? [1, 1] : [box.x - lengthOf('x') + box.width, box.y - lengthOf('y') + box.height];
  const isTiled = Boolean(patternTransform) || lengthOf('width') < width - tiny || lengthOf('height') < height - tiny;
  return { picture: inner.picture, transform: steps.reduce(joinAffines), isTiled };
}

/**
 * Leaves room for rounding: a tile of 0.995 still counts as covering the whole box.
 */
const tiny = 0.01;

function pictureIn(
  walk: SvgWalk,
  parent: PreservedSvgElement,
  around = identity,
): Pick<PatternPicture, 'picture' | 'transform'> | undefined {
  for (const element of childElements(parent)) {
    const transform = joinAffines(around, ownTransform(element));
    if (element.tag === 'g') return pictureIn(walk, element, transform);
    const isUse = element.tag === 'use';
    const image = isUse ? linkedElement(walk, element) : element;
    const picture = image?.tag === 'image' ? walk.pictureOf(image) : undefined;
    if (!image || !picture) continue;
    if (!isUse) return { picture, transform };
    const moved = translation(leadingNumber(element.attrs.x) ?? 0, leadingNumber(element.attrs.y) ?? 0);
    // The link's x and y move the image after its own transform and before that of the link.
    return { picture, transform: [transform, moved, ownTransform(image)].reduce(joinAffines) };
  }
  return undefined;
}
