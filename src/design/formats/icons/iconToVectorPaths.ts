/*
 * Turns the SVG body of an icon into outlines in a square, for the icon frames to make vectors of.
 * The parsed body is walked under a scale that maps the icon's own box to the square, and what the
 * walk shows passes through `iconPath`, which drops what draws nothing. Paints stay text, so
 * `currentColor` survives until a vector is made.
 */
import { scaling } from '#basics';
import { strokeScale } from '../svg/reading/createSvgPaintReader';
import { parseSvgContent } from '../svg/reading/parseSvgMarkup';
import { leadingNumber } from '../svg/reading/SvgPresentation';
import { type ShownElement, walkSvg } from '../svg/reading/walkSvg';
import { contoursToVectorNetwork } from '../svg/vectors/pathDataToVectorNetwork';
import type { IconData, IconMarkup, IconVectorPath } from './IconData';

/** Draws an icon as outlines in a square of `size`. An icon without a size of its own has the fallback's. */
export function iconToVectorPaths(
  { body, width, height }: IconMarkup,
  prefix: string,
  name: string,
  fallbackWidth: number,
  fallbackHeight: number,
  size: number,
): IconData {
  const root = parseSvgContent(body);
  // A width or height of 0 also takes the fallback, so the scale never divides by that 0.
  const frame = { width: width || fallbackWidth, height: height || fallbackHeight };
  // Both axes scale on their own: a box of 48 by 24 at size 24 is halved in width and keeps its
  // height.
  const walk = root && walkSvg(root, scaling(size / frame.width, size / frame.height), frame);
  const paths = (walk?.shown ?? []).flatMap((shown) => iconPath(shown) ?? []);
  return { prefix, name, width: size, height: size, paths };
}

function iconPath({ element, contours, presentation, transform, elements }: ShownElement): IconVectorPath | undefined {
  if (element.tag === 'image') return undefined;
  const [fill, stroke] = [paintText(presentation.fill), paintText(presentation.stroke)];
  const windingRule = presentation['fill-rule'] === 'evenodd' ? 'EVENODD' : 'NONZERO';
  // Open contours are passed on as regions only for a path that is filled and has no stroke.
  const includeOpenRegions = fill !== null && stroke === null;
  const network = { windingRule, includeOpenRegions, transform, decimals: 2 } as const;
  const vectorNetwork = contoursToVectorNetwork(contours, network);
  const isShown = (fill !== null || stroke !== null) && elements.every(({ visible }) => visible);
  if (!isShown || !vectorNetwork.vertices.length) return undefined;
  // A missing stroke width counts as 1 before scaling; a width of 2 in an icon drawn at double
  // size becomes 4.
  return {
    vectorNetwork,
    fill,
    stroke,
    strokeWidth: (leadingNumber(presentation['stroke-width']) ?? 1) * strokeScale(transform),
    strokeCap: presentation['stroke-linecap'],
    strokeJoin: presentation['stroke-linejoin'],
  };
}

function paintText(text: string): string | null {
  return text.trim().toLowerCase() === 'none' ? null : text;
}
