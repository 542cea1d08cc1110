import { isAllowedSvgAttribute, sanitizeCssDeclarations } from '#animation/document';
import { pictureFault, preservedSvgAttributes, unwrapPictureAddress, withoutReferences } from '#svg';

/** The attributes that an element may keep. What would run or load something ends the import; the rest is left out with a note. */
export function sanitizeSvgAttributes(element: Element, tag: string, notes: Set<string>): Record<string, string> {
  const kept: Record<string, string> = {};
  for (const attribute of element.attributes) {
    const name = attribute.namespaceURI === xlinkNamespace ? `xlink:${attribute.localName}` : attribute.name;
    if (name === 'xmlns') continue; // The tree is read without the real one, and the root gets it back.
    if (/^on/i.test(name)) throw new Error('SVG event handlers are not allowed.');
    const isLink = name === 'href' || name === 'xlink:href';
    const written = isLink ? unwrapPictureAddress(attribute.value) : attribute.value;
    if (element.localName === 'a' && (isLink || name === 'target')) continue;
    if (isLink && pictures.has(tag)) {
      if (!isAllowedSvgAttribute(tag, name, written)) throw new Error(pictureFault(written));
    } else if ((isLink && !written.startsWith('#')) || (preservedSvgAttributes.has(name) && pointsOutside(written)))
      throw new Error('External SVG resources are blocked.');
    const value = name === 'style' ? sanitizeCssDeclarations(written) : written;
    if (withoutSpaces(value) !== withoutSpaces(written))
      notes.add('Unsupported or active CSS properties were excluded from the static SVG.');
    if (isAllowedSvgAttribute(tag, name, value)) kept[name] = value;
    else if (!privateName.test(name))
      notes.add('External resources, events and unsupported SVG attributes were excluded. Artwork is self-contained.');
  }
  return kept;
}

/** Writers may call it otherwise than "xlink". */
const xlinkNamespace = 'http://www.w3.org/1999/xlink';

const pictures = new Set(['image', 'feImage']);

/** What drawing programs write for themselves. */
const privateName = /^(?:xmlns:|(?:inkscape|sodipodi|data|aria)[-:])/;

function pointsOutside(value: string): boolean {
  return /url\s*\(/i.test(withoutReferences(value));
}

/** Declarations without what their writers may choose: spaces, letters' case and a last semicolon. */
function withoutSpaces(declarations: string): string {
  return declarations.replace(/\s+/g, '').replace(/;$/, '').toLowerCase();
}
