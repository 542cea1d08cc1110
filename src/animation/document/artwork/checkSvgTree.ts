import { hasOnlyFields, isRecord, utf8Length } from '#basics';
import { type PreservedSvgElement, preservedSvgElements } from '#svg';
import { readPictureUrl } from '../pictures/readPictureUrl';
import { isAllowedSvgAttribute, isLinkName } from './isAllowedSvgAttribute';
import { isEffectPicture } from './isEffectPicture';
import { sanitizeSvgCss } from './sanitizeSvgCss';

export type ElementsById = ReadonlyMap<string, PreservedSvgElement>;

/** Checks every element, attribute and text of the tree by itself and the size of the whole. Returns the elements that references can name, and the pixels of each picture. */
export function checkSvgTree(root: unknown): { elementsById: ElementsById; pictures: ReadonlyMap<string, number> } {
  const elementsById = new Map<string, PreservedSvgElement>();
  const pictures = new Map<string, number>();
  let nodes = 0;
  let size = 0;
  let filterSteps = 0;
  let pixels = 0;

  function grow(by: number): void {
    size += by;
    if (size > 2_000_000) throw new Error('Preserved SVG exceeds 2 MB.');
  }

  function checkNode(node: unknown, parentTag: string, depth: number): void {
    if (depth > 64 || ++nodes > 10_000) throw new Error('SVG nesting or element limit exceeded.');
    if (typeof node === 'string') checkText(node, parentTag);
    else checkElement(node, parentTag, depth);
  }

  function checkText(text: string, parentTag: string): void {
    if (!textParents.has(parentTag) && !textOnlyParents.has(parentTag)) throw new Error('Unexpected SVG text.');
    grow(utf8Length(text));
    if (parentTag === 'style' && sanitizeSvgCss(text) !== text) throw new Error('Unsafe SVG stylesheet.');
  }

  function checkElement(element: unknown, parentTag: string, depth: number): void {
    if (!isElement(element) || textOnlyParents.has(parentTag)) throw new Error('Invalid preserved SVG element.');
    const { tag, attrs, children } = element;
    if (tag.startsWith('fe') && ++filterSteps > 256) throw new Error('SVG filter complexity exceeds safe limits.');
    let bytes = tag.length;
    for (const [name, value] of Object.entries(attrs)) {
      if (typeof value !== 'string' || !isAllowedSvgAttribute(tag, name, value))
        throw new Error('Unsafe SVG attribute.');
      bytes += name.length + utf8Length(value);
      if (isLinkName(name) && value.startsWith('data:') && !isEffectPicture(value)) countPicture(value);
    }
    if (isPlainId(attrs.id) && !elementsById.has(attrs.id)) elementsById.set(attrs.id, element);
    grow(bytes);
    for (const child of children) checkNode(child, tag, depth + 1);
  }

  function countPicture(url: string): void {
    if (pictures.has(url)) return;
    const { width, height } = readPictureUrl(url);
    pictures.set(url, width * height);
    pixels += width * height;
    if (pictures.size > 64 || pixels > 16 * 1024 * 1024)
      throw new Error('Embedded SVG images exceed the 16 megapixel decode budget.');
  }

  checkNode(root, '', 0);
  return { elementsById, pictures };
}

const textParents = new Set(['text', 'tspan', 'textPath']);

/** A page would read elements in these by the rules of HTML, under which a harmless tree can turn into another one. */
const textOnlyParents = new Set(['title', 'desc', 'style']);

function isElement(value: unknown): value is PreservedSvgElement {
  return (
    isRecord(value) &&
    hasOnlyFields(value, elementFields) &&
    typeof value.tag === 'string' &&
    preservedSvgElements.has(value.tag) &&
    isRecord(value.attrs) &&
    Array.isArray(value.children)
  );
}

const elementFields = new Set(['tag', 'attrs', 'children']);

/** Browsers decode "%41" in a reference and write broken characters anew: with such an id one element could pass for another. */
function isPlainId(id: string | undefined): id is string {
  return id !== undefined && !/[%\p{Surrogate}\uFFFD-\uFFFF]/u.test(id);
}
