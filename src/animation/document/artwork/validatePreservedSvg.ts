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
  const elementsById = checkSvgTree(svg.root);
  checkSvgReferences(svg.root, elementsById);
  checkDrawingTime(svg.root, elementsById);
  freezeElement(svg.root);
  passedArtwork.add(Object.freeze(svg));
}

const passedArtwork = new WeakSet<object>();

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
