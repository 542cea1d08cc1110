/*
 * Swaps the embedded picture in an artwork's element tree without changing the tree it is given,
 * and tells whether artwork is no more than a filled box. One pass over the flattened tree looks
 * for pattern tiles that show the picture through a "use"; a second rebuilds the tree. Either the
 * picture is cropped to its old box, or it takes its own pixel size and the tiles scale it.
 */
import { childElements, type PreservedSvgElement } from '#svg';
import type { EmbeddedImage, PreservedSvg } from '../project/AnimationProject';

/** Bytes of a picture that artwork has room for, written as text. */
export const largestArtworkPicture = 1_400_000;

/** Artwork with another picture in the place of its only one. It covers the same area, and what is too much of it is cut off on both sides. */
export function artworkWithPicture({ root, ...size }: PreservedSvg, image: EmbeddedImage): PreservedSvg {
  const elements = withInner(root);
  const pictures = elements.filter(isPicture);
  const ids = new Set(pictures.flatMap(({ attrs }) => (attrs.id ? [`#${attrs.id}`] : [])));
  const shows = ({ tag, attrs }: PreservedSvgElement) => tag === 'use' && ids.has(linkOf(attrs));
  const tiles = new Set(elements.filter((each) => tileOf(each) && childElements(each).every(shows)));
  // The counts differ as soon as one "use" of the picture stands outside a tile. Such a "use"
  // would show a changed size, so the picture must keep its box then.
  const isInTiles = ids.size > 0 && elements.filter(shows).length === [...tiles].flatMap(childElements).length;

  const replaced = (element: PreservedSvgElement): PreservedSvgElement => {
    const { tag, attrs, children } = element;
    if (isPicture(element)) return { tag, attrs: pictureAttributes(attrs, image, isInTiles), children };
    const tile = isInTiles && tiles.has(element) ? tileOf(element) : undefined;
    const inner = children.map((child) => {
      if (typeof child === 'string') return child;
      // The old transform fitted the old picture's pixels, so it is overwritten, not combined with
      // the new one.
      return tile ? { ...child, attrs: { ...child.attrs, transform: covering(tile, image) } } : replaced(child);
    });
    return { tag, attrs, children: inner };
  };
  return { root: replaced(root), ...size };
}

/** Whether artwork is a straight box that shows a part of a picture, and nothing else. */
export function isPlainPhoto({ root }: PreservedSvg): boolean {
  const isShown = ({ tag }: PreservedSvgElement) => tag !== 'defs';
  let [only, ...others] = childElements(root).filter(isShown);
  // Groups without attributes change nothing that is drawn, so they are opened until something
  // else or a sibling turns up.
  while (only?.tag === 'g' && !others.length && !Object.keys(only.attrs).length)
    [only, ...others] = childElements(only).filter(isShown);
  const isBox = only?.tag === 'rect' && Object.keys(only.attrs).every((name) => boxAttributes.has(name));
  return isBox && !others.length;
}

const boxAttributes = new Set(['x', 'y', 'width', 'height', 'fill']);

function withInner(element: PreservedSvgElement): PreservedSvgElement[] {
  return [element, ...childElements(element).flatMap(withInner)];
}

function isPicture({ tag, attrs }: PreservedSvgElement): boolean {
  return tag === 'image' && linkOf(attrs).startsWith('data:');
}

const linkOf = (attrs: PreservedSvgElement['attrs']) => attrs.href ?? attrs['xlink:href'] ?? '';

/** The size of what a pattern repeats, in pixels of the drawing. */
function tileOf({ tag, attrs, children }: PreservedSvgElement): { width: number; height: number } | undefined {
  // A missing or relative size such as "50%" becomes NaN, fails the comparison with 0 below and so
  // makes no tile.
  const [width, height] = [Number(attrs.width), Number(attrs.height)];
  const isPlain = attrs.patternUnits === 'userSpaceOnUse' && !attrs.viewBox && children.length === 1;
  return tag === 'pattern' && isPlain && width > 0 && height > 0 ? { width, height } : undefined;
}

function pictureAttributes(
  { href: _, 'xlink:href': _link, ...attrs }: PreservedSvgElement['attrs'],
  { source, width, height }: EmbeddedImage,
  isInTiles: boolean,
): PreservedSvgElement['attrs'] {
  const own = { ...attrs, href: source };
  // In tiles the matrix from `covering` does all the fitting; elsewhere "slice" fills the old box
  // and crops evenly.
  return isInTiles
    ? { ...own, width: `${width}`, height: `${height}`, preserveAspectRatio: 'none' }
    : { ...own, preserveAspectRatio: 'xMidYMid slice' };
}

function covering(tile: { width: number; height: number }, { width, height }: EmbeddedImage): string {
  // The larger ratio leaves no gap: a 200 × 100 picture in a 100 × 100 tile gets scale 1 and x =
  // -50, which cuts 50 pixels off either side.
  const scale = Math.max(tile.width / width, tile.height / height);
  const [x, y] = [(tile.width - width * scale) / 2, (tile.height - height * scale) / 2];
  return `matrix(${[scale, 0, 0, scale, x, y].map((value) => Math.round(value * 1e6) / 1e6).join(' ')})`;
}
