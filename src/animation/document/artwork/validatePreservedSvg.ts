import { hasOnlyFields, isNumberWithin, isRecord } from '#basics';
import type { PreservedSvgElement } from '#svg';
import type { PreservedSvg } from '../project/AnimationProject';
import { checkDrawingTime } from './checkDrawingTime';
import { checkSvgReferences } from './checkSvgReferences';
import { checkSvgTree } from './checkSvgTree';

/**
 * Refuses artwork that could run anything, load anything or take long to draw, even when it stands in the page itself.
 * What passed is frozen, so that it stays as it was checked, and passes at once from then on.
 */
export function validatePreservedSvg(svg: unknown): void {
  if (isRecord(svg) && passedArtwork.has(svg)) return;
  if (!isSvgRecord(svg)) throw new Error('Invalid preserved SVG viewport.');
  const { elementsById, pictures } = checkSvgTree(svg.root);
  checkSvgReferences(svg.root, elementsById);
  const time = checkDrawingTime(svg.root, elementsById);
  freezeElement(svg.root);
  passedArtwork.set(Object.freeze(svg), { time, pictures });
}

/** What artwork asks of a page that shows it. */
export function artworkLoad(svg: PreservedSvg): ArtworkLoad {
  validatePreservedSvg(svg);
  return passedArtwork.get(svg) ?? { time: 0, pictures: new Map() };
}

interface ArtworkLoad {
  /** Milliseconds for drawing it once. */
  time: number;
  /** The pixels of each picture in it. */
  pictures: ReadonlyMap<string, number>;
}

const passedArtwork = new WeakMap<object, ArtworkLoad>();

/** The tree below the root is still to be checked. */
function isSvgRecord(value: unknown): value is PreservedSvg {
  return (
    isRecord(value) &&
    hasOnlyFields(value, svgFields) &&
    isSide(value.width) &&
    isSide(value.height) &&
    isRecord(value.root) &&
    value.root.tag === 'svg'
  );
}

const svgFields = new Set(['root', 'width', 'height']);

function isSide(value: unknown): boolean {
  return isNumberWithin(value, 0, 16_384) && value > 0;
}

function freezeElement(element: PreservedSvgElement): void {
  for (const child of element.children) if (typeof child !== 'string') freezeElement(child);
  Object.freeze(element.attrs);
  Object.freeze(element.children);
  Object.freeze(element);
}
