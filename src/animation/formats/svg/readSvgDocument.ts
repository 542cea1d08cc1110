/** The root of SVG text that holds no declarations of its own. */
export function readSvgDocument(text: string): Element {
  // The cheap length check comes first: UTF-8 never takes fewer bytes than a string has UTF-16
  // units, so text that is longer can be refused without encoding it.
  if (text.length > mostBytes || new TextEncoder().encode(text).length > mostBytes)
    throw new Error('SVG is too large (2 MB maximum).');
  if (/<!ENTITY/i.test(text) || /<!DOCTYPE[^>[]*\[/i.test(text))
    throw new Error('SVG entities and internal document declarations are not allowed.');
  if (typeof DOMParser === 'undefined') throw new Error('SVG import requires a browser environment.');
  const plain = text.replace(/<!DOCTYPE[^>]*>/gi, '').trimStart();
  const document = new DOMParser().parseFromString(plain, 'image/svg+xml');
  const root = document.documentElement;
  // A browser's parser reports malformed XML as a `parsererror` element in the document it returns
  // instead of throwing.
  if (document.querySelector('parsererror') || root.localName !== 'svg' || root.namespaceURI !== svgNamespace)
    throw new Error('Choose a valid SVG file.');
  return root;
}

export const svgNamespace = 'http://www.w3.org/2000/svg';

const mostBytes = 2_000_000;
