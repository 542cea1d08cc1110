import { bytesToBase64 } from '#basics';
import { withOwnIds } from '#svg';

/**
 * An SVG document of the studio as a file. Drawing programs know less than browsers: there, colours have their opacity beside them, and pictures are linked
 * with a prefix, drawings in Base64.
 */
export function svgFileText(document: string): string {
  // Nothing but an attribute has such quotes: within values they are escaped.
  return withOwnIds(document)
    .replace('<svg xmlns="http://www.w3.org/2000/svg"', '$& xmlns:xlink="http://www.w3.org/1999/xlink"')
    .replace(/ (fill|stroke)="transparent"/g, ' $1="none"')
    .replace(/ (fill|stroke)="(#(?:[\da-f]{3}){1,2})([\da-f]{1,2})"/gi, (_, paint, color, alpha) => {
      const opacity = Number.parseInt(alpha, 16) / (alpha.length === 1 ? 15 : 255);
      return ` ${paint}="${color}" ${paint}-opacity="${opacity}"`;
    })
    .replace(/(<image [^>]*?) href="([^"]*)"/g, (_, start, address) => `${start} xlink:href="${inBase64(address)}"`);
}

/** Of other characters than letters and digits, the address of a drawing has only apostrophes that markup writes in its own way. */
function inBase64(address: string): string {
  const [type, drawing] = address.split(';charset=utf-8,');
  if (drawing === undefined) return address;
  const text = decodeURIComponent(drawing.replaceAll('&apos;', "'"));
  return `${type};base64,${bytesToBase64(new TextEncoder().encode(text))}`;
}
