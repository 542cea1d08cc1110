import { bytesToBase64 } from '#basics';
import { withOwnIds } from '#svg';
import { inKnownFormat } from '../pictures/inKnownFormat';

/**
 * An SVG document of the studio as a file. Drawing programs know less than browsers: there, colours have their opacity beside them, pictures are PNG or JPEG
 * and linked with a prefix, and drawings are in Base64.
 */
export function svgFileText(document: string): Promise<string> {
  // Nothing but an attribute has such quotes: within values they are escaped.
  const file = withOwnIds(document)
    .replace(/ (fill|stroke)="transparent"/g, ' $1="none"')
    .replace(/ (fill|stroke)="(#(?:[\da-f]{3}){1,2})([\da-f]{1,2})"/gi, (_, paint, color, alpha) => {
      const opacity = Number.parseInt(alpha, 16) / (alpha.length === 1 ? 15 : 255);
      return ` ${paint}="${color}" ${paint}-opacity="${opacity}"`;
    });
  return withKnownLinks(file);
}

/** One picture after the other, and each once: a page has no room for many that are unpacked. */
async function withKnownLinks(svg: string, known = new Map<string, string>()): Promise<string> {
  const isDeclared = svg.includes(' xmlns:xlink="');
  const parts = svg
    .replace('<svg ', isDeclared ? '$&' : '$&xmlns:xlink="http://www.w3.org/1999/xlink" ')
    // Some elements have both links.
    .replace(/(<(?![^>]*? xlink:href=)[^>]*?) href="/g, '$1 xlink:href="')
    .split(/(?<= xlink:href=")(data:[^"]*)/);
  for (const [k, address] of parts.entries()) {
    if (k % 2 === 0) continue;
    if (!known.has(address)) known.set(address, await knownAddress(address, known));
    parts[k] = known.get(address) ?? address;
  }
  return parts.join('');
}

/** Of other characters than letters and digits, the address of a drawing has only apostrophes that markup writes in its own way. */
async function knownAddress(address: string, known: Map<string, string>): Promise<string> {
  const [type, drawing] = address.split(';charset=utf-8,');
  if (drawing === undefined) return inKnownFormat(address);
  const text = await withKnownLinks(decodeURIComponent(drawing.replaceAll('&apos;', "'")), known);
  return `${type};base64,${bytesToBase64(new TextEncoder().encode(text))}`;
}
