import { type Affine, joinAffines, scaling, translation } from '#basics';
import type { Size } from '#design/scene';
import { type PreservedSvgElement, parseSvgViewBox, type SvgViewBox } from '#svg';
import { isWithinReach } from '../vectors/pathDataToVectorNetwork';
import { leadingNumber } from './SvgPresentation';

export interface SvgViewport extends Size {
  /** Whether the drawing says its size itself. */
  readonly sized: boolean;
  /** The size in which its coordinates count. */
  readonly viewBox: Size;
  /** From its coordinates to its box. */
  readonly transform: Affine;
}

export function readSvgViewport({ attrs }: PreservedSvgElement): SvgViewport {
  const [width, height] = [absoluteLength(attrs.width), absoluteLength(attrs.height)];
  const own = width > 0 && height > 0 ? { width, height } : undefined;
  const viewBox = readViewBox(attrs.viewBox);
  const size = own ?? (viewBox ? { width: viewBox.width, height: viewBox.height } : { width: 24, height: 24 });
  const shown = viewBox ?? { x: 0, y: 0, ...size };
  const transform = joinAffines(fitViewBox(shown, size, attrs.preserveAspectRatio), translation(-shown.x, -shown.y));
  return { ...size, sized: Boolean(own ?? viewBox), viewBox: shown, transform };
}

/** That of a drawing in the drawing, which fills the frame around it where it says no other size. */
export function readInnerViewport(element: PreservedSvgElement, frame: Size): SvgViewport {
  const { width = `${frame.width}`, height = `${frame.height}` } = element.attrs;
  return readSvgViewport({ ...element, attrs: { ...element.attrs, width, height } });
}

/** 0 for none, and for what is a share of something else. */
function absoluteLength(text = ''): number {
  return /(?:%|em|ex|ch|vw|vh|vmin|vmax)\s*$/i.test(text) ? 0 : (leadingNumber(text) ?? 0);
}

function readViewBox(text = ''): SvgViewBox | undefined {
  const viewBox = parseSvgViewBox(text);
  return viewBox && isWithinReach(...Object.values(viewBox)) ? viewBox : undefined;
}

/** From what is shown to a box of this size, which the text says how to fill. */
export function fitViewBox(shown: Size, size: Size, preserveAspectRatio = ''): Affine {
  const words = preserveAspectRatio.split(/\s+/);
  const [ratioX, ratioY] = [size.width / shown.width, size.height / shown.height];
  if (words.includes('none')) return scaling(ratioX, ratioY);
  const scale = words.includes('slice') ? Math.max(ratioX, ratioY) : Math.min(ratioX, ratioY);
  const [, alignX = 'Mid', alignY = 'Mid'] = /x(Min|Mid|Max)Y(Min|Mid|Max)/.exec(preserveAspectRatio) ?? [];
  const x = (size.width - shown.width * scale) * shares[alignX];
  const y = (size.height - shown.height * scale) * shares[alignY];
  return joinAffines(translation(x, y), scaling(scale, scale));
}

const shares: Readonly<Record<string, number>> = { Min: 0, Mid: 0.5, Max: 1 };
