import { isLargerThan } from '#basics';
import { isNestedDeeply } from '../artwork/isNestedDeeply';
import { preservedSvgAttributes } from '../artwork/preservedSvgNames';
import { withLightColors } from '../style/withLightColors';
import { groundAsShape } from './groundAsShape';
import { withoutDocumentType } from './withoutDocumentType';
import { writeOutFonts } from './writeOutFonts';

/** The root of SVG text of a bearable size. */
export function readSvgDocument(text: string): Element {
  if (isLargerThan(text, mostSvgBytes)) throw new Error('SVG is too large (2 MB maximum).');
  if ((text.match(/<\w/g)?.length ?? 0) > mostTags) throw new Error('SVG nesting or element limit exceeded.');
  const wrapper = wrapSvgText(text);
  const [root, ...others] = wrapper.children;
  if (root?.localName !== 'svg' || root.namespaceURI !== inertNamespace || others.length)
    throw new Error('Choose a valid SVG file.');
  wrapper.replaceWith(root);
  return root;
}

/**
 * An `svg` element around SVG text that declares nothing but short names, or whose other declarations are skipped. It says what "xlink" and names
 * without a prefix mean, which drawings copied from web pages leave out. All its elements lie in `inertNamespace`.
 */
export function wrapSvgText(text: string, areDeclarationsSkipped = false): Element {
  if (typeof DOMParser === 'undefined') throw new Error('SVG import requires a browser environment.');
  const content = inert(
    withoutDocumentType(text.replace(/^\s*<\?xml(?:(?!\?>)[\s\S])*\?>/i, ''), areDeclarationsSkipped),
  );
  const document = new DOMParser().parseFromString(`${start}${content}</svg>`, 'image/svg+xml');
  if (document.querySelector('parsererror')) throw new Error('Choose a valid SVG file.');
  const wrapper = document.documentElement;
  if (styleTexts(wrapper).some(isNestedDeeply)) throw new Error('SVG styles are nested too deeply.');
  for (const element of wrapper.querySelectorAll('[requiredExtensions]')) if (!isShown(element)) element.remove();
  if (hasDarkColors.test(content)) showInLight(wrapper);
  for (const root of wrapper.children) if (root.localName === 'svg') groundAsShape(root);
  writeOutFonts(wrapper);
  return wrapper;
}

/** Artwork looks the same on all screens. */
function showInLight(root: Element): void {
  for (const element of root.querySelectorAll('*')) {
    for (const name of element.getAttributeNames()) {
      const value = element.getAttribute(name) ?? '';
      if (preservedSvgAttributes.has(name) && hasDarkColors.test(value))
        element.setAttribute(name, withLightColors(value));
    }
    if (element.localName === 'style') element.textContent = withLightColors(element.textContent ?? '');
  }
}

const hasDarkColors = /light-dark\(/i;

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

const start = `<svg xmlns="${inertNamespace}" xmlns:xlink="http://www.w3.org/1999/xlink">`;

function inert(text: string): string {
  if (disguisedNamespace.test(text)) throw new Error('Choose a valid SVG file.');
  return text.replace(readNamespace, (_, name, isSvg) => name + (isSvg ? inertNamespace : 'inert'));
}

/** A name that is written with references would slip through. Those that are read have no "&" themselves. */
const disguisedNamespace = /\sxmlns(?::[^\s=]*)?\s*=\s*(?:"(?:[^"&]|&amp;)*&(?!amp;)|'(?:[^'&]|&amp;)*&(?!amp;))/;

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

export const mostSvgBytes = 2_000_000;

/** Ten times what artwork may keep: more would take noticeable time before anything could be counted. */
const mostTags = 100_000;
