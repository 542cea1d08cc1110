import { isLargerThan } from '#basics';
import { isNestedDeeply } from '../artwork/isNestedDeeply';
import { preservedSvgAttributes } from '../artwork/preservedSvgNames';

/** The root of SVG text of a bearable size. */
export function readSvgDocument(text: string): Element {
  if (isLargerThan(text, mostBytes)) throw new Error('SVG is too large (2 MB maximum).');
  if ((text.match(/<\w/g)?.length ?? 0) > mostTags) throw new Error('SVG nesting or element limit exceeded.');
  return parseSvgDocument(text);
}

/** The root of SVG text that holds no declarations of its own. Its elements lie in `inertNamespace`. */
export function parseSvgDocument(text: string): Element {
  if (typeof DOMParser === 'undefined') throw new Error('SVG import requires a browser environment.');
  const document = new DOMParser().parseFromString(inert(withoutDocumentType(text).trimStart()), 'image/svg+xml');
  const root = document.documentElement;
  if (document.querySelector('parsererror') || root.localName !== 'svg' || root.namespaceURI !== inertNamespace)
    throw new Error('Choose a valid SVG file.');
  if (styleTexts(root).some(isNestedDeeply)) throw new Error('SVG styles are nested too deeply.');
  for (const element of root.querySelectorAll('[requiredExtensions]')) if (!isShown(element)) element.remove();
  return root;
}

/** What drawing programs write for themselves alone asks for extensions that browsers don't have. They know HTML and MathML. */
function isShown(element: Element): boolean {
  const extensions = element.getAttribute('requiredExtensions')?.trim().split(/\s+/) ?? [];
  return extensions.every((each) => /^http:\/\/www\.w3\.org\/(?:1999\/xhtml|1998\/Math\/MathML)$/.test(each));
}

/** The text of a document that `readSvgDocument` read. */
export function writeSvgDocument(root: Element): string {
  return new XMLSerializer().serializeToString(root).replaceAll(`"${inertNamespace}"`, '"http://www.w3.org/2000/svg"');
}

/** Stands for that of SVG. A browser reads the styles of SVG elements at once, and some hold it for good or crash it. */
export const inertNamespace = 'inert-svg';

function inert(text: string): string {
  if (disguisedNamespace.test(text)) throw new Error('Choose a valid SVG file.');
  return text.replace(readNamespace, (_, name, isSvg) => name + (isSvg ? inertNamespace : 'inert'));
}

/** A name that is written with references would slip through. */
const disguisedNamespace = /\sxmlns(?::[^\s=]*)?\s*=\s*(?:"[^"&]*&|'[^'&]*&)/;

/** The namespaces whose elements have styles. */
const readNamespace =
  /(\sxmlns(?::[^\s=]*)?\s*=\s*["'])http:\/\/www\.w3\.org\/(?:(2000\/svg)|1999\/xhtml|1998\/Math\/MathML)(?=["'])/g;

/** All that a browser would read as CSS. Asked for by name, attributes don't become objects, which would take longer than all else. */
function styleTexts(root: Element): string[] {
  const texts: string[] = [];
  for (const element of [root, ...root.querySelectorAll('*')]) {
    for (const name of element.getAttributeNames())
      if (preservedSvgAttributes.has(name)) texts.push(element.getAttribute(name) ?? '');
    if (element.localName === 'style') texts.push(element.textContent ?? '');
  }
  return texts;
}

const mostBytes = 2_000_000;

/** Ten times what artwork may keep: more would take noticeable time before anything could be counted. */
const mostTags = 100_000;

/** The text without its document type, which may declare nothing itself. */
function withoutDocumentType(text: string): string {
  const start = text.search(/<!DOCTYPE/i);
  const end = text.indexOf('>', start) + 1;
  const declaration = start < 0 ? '' : text.slice(start, end || undefined);
  if (declaration.includes('[') || /<!ENTITY/i.test(text))
    throw new Error('SVG entities and internal document declarations are not allowed.');
  return text.replace(declaration, '');
}
