import { decodeBase64 } from '#basics';
import { renameReferences } from '../artwork/localReferences';
import { readSvgSize, readViewBox } from '../geometry/readSvgSize';
import { inlineStyleSheets } from './inlineStyleSheets';
import { inertNamespace, readSvgDocument } from './readSvgDocument';

/**
 * Puts pictures that are SVG themselves into the drawing around them, where everything is checked alike.
 * The studio's own files hold artwork as such pictures. One that can't be read stays, and is refused with all other addresses.
 */
export function unpackSvgPictures(root: Element, most: number): void {
  const pictures = Array.from(root.querySelectorAll('image')).slice(0, most);
  for (const [index, picture] of pictures.entries()) {
    const drawing = readDrawing(linkOf(picture), most);
    if (!drawing) continue;
    renameIds(drawing, `-of-picture${index}`);
    picture.replaceWith(inPlaceOf(picture, drawing));
  }
}

function linkOf(picture: Element): string {
  return picture.getAttribute('href') ?? picture.getAttributeNS('http://www.w3.org/1999/xlink', 'href') ?? '';
}

/** Styles that can't be written into the elements would reach into the drawing around them. */
function readDrawing(address: string, most: number): Element | undefined {
  const [, parameters, content] = /^data:image\/svg\+xml((?:;[^,;]*)*),(.*)$/is.exec(address) ?? [];
  if (content === undefined) return undefined;
  try {
    const isBase64 = /;\s*base64\s*$/i.test(parameters);
    const bytes = () => decodeBase64(decodeURIComponent(content));
    const drawing = readSvgDocument(isBase64 ? new TextDecoder().decode(bytes()) : decodeURIComponent(content));
    inlineStyleSheets(drawing);
    unpackSvgPictures(drawing, most);
    return drawing.querySelector('style') ? undefined : drawing;
  } catch {
    return undefined;
  }
}

/** Two pictures may use the same ids. `plainId` takes the mark off where people read them. */
function renameIds(drawing: Element, mark: string): void {
  for (const element of [drawing, ...drawing.querySelectorAll('*')])
    for (const attribute of element.attributes) {
      const { localName, value } = attribute;
      if (localName === 'id') attribute.value = value + mark;
      else if (localName === 'href' && value.startsWith('#')) attribute.value = value + mark;
      else if (/url\(/i.test(value)) attribute.value = renameReferences(value, (id) => id + mark);
    }
}

/** A picture is drawn in its own size and then fitted into its box. It takes no colours from the elements around it. */
function inPlaceOf(picture: Element, drawing: Element): Element {
  const create = (name: string) => picture.ownerDocument.createElementNS(inertNamespace, name);
  const [group, frame] = [create('g'), create('svg')];
  const { width, height } = sizeOf(drawing);
  setAttributes(drawing, { x: 0, y: 0, width, height });
  setAttributes(frame, { width, height, ...initialPaints });
  for (const name of picture.getAttributeNames())
    if (!name.endsWith('href'))
      (frameAttributes.has(name) ? frame : group).setAttribute(name, picture.getAttribute(name) ?? '');
  frame.setAttribute('viewBox', `0 0 ${width} ${height}`);
  frame.append(drawing);
  // Designs would show each group as one.
  if (!group.hasAttributes()) return frame;
  group.append(frame);
  return group;
}

const frameAttributes: ReadonlySet<string> = new Set(['x', 'y', 'width', 'height', 'preserveAspectRatio']);

const initialPaints = {
  color: '#000000',
  fill: '#000000',
  'fill-opacity': 1,
  'fill-rule': 'nonzero',
  'clip-rule': 'nonzero',
  stroke: 'none',
  'stroke-width': 1,
  'stroke-opacity': 1,
  'stroke-linecap': 'butt',
  'stroke-linejoin': 'miter',
  'stroke-miterlimit': 4,
};

function setAttributes(element: Element, attributes: Readonly<Record<string, string | number>>): void {
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, `${value}`);
}

/** Browsers take 300 × 150 pixels where a picture doesn't say its size. */
function sizeOf(drawing: Element): { width: number; height: number } {
  const attrs: Record<string, string> = {};
  for (const name of ['width', 'height', 'viewBox']) {
    const value = drawing.getAttribute(name);
    if (value !== null) attrs[name] = value;
  }
  const root = { tag: 'svg', attrs, children: [] };
  return readSvgSize(root, readViewBox(root), { width: 300, height: 150 });
}
