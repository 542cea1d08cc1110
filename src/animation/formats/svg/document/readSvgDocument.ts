/** The root of SVG text that holds no declarations of its own. */
export function readSvgDocument(text: string): Element {
  if (text.length > mostBytes || new TextEncoder().encode(text).length > mostBytes)
    throw new Error('SVG is too large (2 MB maximum).');
  if ((text.match(/<\w/g)?.length ?? 0) > mostTags) throw new Error('SVG nesting or element limit exceeded.');
  if (typeof DOMParser === 'undefined') throw new Error('SVG import requires a browser environment.');
  const document = new DOMParser().parseFromString(withoutDocumentType(text).trimStart(), 'image/svg+xml');
  const root = document.documentElement;
  if (document.querySelector('parsererror') || root.localName !== 'svg' || root.namespaceURI !== svgNamespace)
    throw new Error('Choose a valid SVG file.');
  return root;
}

export const svgNamespace = 'http://www.w3.org/2000/svg';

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
