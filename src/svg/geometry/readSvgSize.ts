import type { PreservedSvgElement } from '../artwork/PreservedSvgElement';
import { parseSvgViewBox, type SvgViewBox } from './parseSvgViewBox';

type Size = Pick<SvgViewBox, 'width' | 'height'>;

export function readViewBox({ attrs }: PreservedSvgElement): SvgViewBox | undefined {
  if (attrs.viewBox === undefined) return undefined;
  const viewBox = parseSvgViewBox(attrs.viewBox);
  if (!viewBox || Object.values(viewBox).some((number) => Math.abs(number) > 10_000_000))
    throw new Error('SVG has an invalid viewBox.');
  return viewBox;
}

/** The artwork's own size in pixels. A side that isn't given in units of length follows from the other one and the view box; huge artwork is taken smaller. */
export function readSvgSize({ attrs }: PreservedSvgElement, viewBox: SvgViewBox | undefined, around: Size): Size {
  const [width, height] = [readAbsoluteLength(attrs.width), readAbsoluteLength(attrs.height)];
  const natural = viewBox ?? around;
  const size = {
    width: width ?? (viewBox && height ? (height * viewBox.width) / viewBox.height : natural.width),
    height: height ?? (viewBox && width ? (width * viewBox.height) / viewBox.width : natural.height),
  };
  const excess = Math.max(1, size.width / longestSide, size.height / longestSide);
  return { width: size.width / excess, height: size.height / excess };
}

/** The longest side that a layer's artwork may have. */
const longestSide = 16_384;

function readAbsoluteLength(text = ''): number | undefined {
  const [, number, unit] = /^([+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?)\s*([a-z]*)$/i.exec(text.trim()) ?? [];
  const factor = pixelsPerUnit[unit?.toLowerCase() ?? ''];
  return number && factor ? Number(number) * factor : undefined;
}

const pixelsPerUnit: Record<string, number | undefined> = {
  '': 1,
  px: 1,
  pt: 96 / 72,
  pc: 16,
  mm: 96 / 25.4,
  cm: 96 / 2.54,
  in: 96,
  q: 96 / 101.6,
};
