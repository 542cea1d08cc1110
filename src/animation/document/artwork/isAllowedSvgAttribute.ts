/*
 * Decides about one attribute at a time, without changing it: the value is either accepted as
 * written or refused. Names outside the list go first, then namespaces, styles and links each get
 * a rule of their own that settles the matter. Everything else must pass as a CSS value, and
 * filter settings must also keep within numeric bounds, because their cost grows with them.
 */
import { isIntegerWithin, isNumberWithin } from '#basics';
import { isLocalReference, preservedSvgAttributes } from '#svg';
import { readPictureUrl } from '../pictures/readPictureUrl';
import { isEffectPicture } from './isEffectPicture';
import { isSafeCssFilter } from './isSafeCssFilter';
import { isSafeCssValue } from './isSafeCssValue';
import { sanitizeCssDeclarations } from './sanitizeSvgCss';

/** Whether an element of preserved artwork may have this attribute with this value. */
export function isAllowedSvgAttribute(tag: string, name: string, value: string): boolean {
  // This has to come before the lookups below, which would also find inherited names such as
  // `constructor`.
  if (!preservedSvgAttributes.has(name) || value.length > longestValue) return false;
  if (name in namespaces) return value === namespaces[name];
  // Sanitizing must leave the text as it is, so even a harmless `fill: red` is refused for its
  // space.
  if (name === 'style') return sanitizeCssDeclarations(value) === value;
  if (isLinkName(name))
    return (
      isLocalReference(value) ||
      (showsPictures(tag) && isPictureUrl(value)) ||
      (tag === 'feImage' && isEffectPicture(value))
    );
  if (!isSafeCssValue(value) || (name === 'filter' && !isSafeCssFilter(value))) return false;
  // The same names on other elements have no bounds: `x="99999"` passes on a `rect` but not on a
  // `filter`.
  if (filterArea.has(name) && isFilterPart(tag)) return isFilterLength(value);
  return filterNumbers[name]?.(value) ?? true;
}

export function isLinkName(attribute: string): boolean {
  return attribute === 'href' || attribute === 'xlink:href';
}

const longestValue = 2_000_000;

const namespaces: Record<string, string> = {
  xmlns: 'http://www.w3.org/2000/svg',
  'xmlns:xlink': 'http://www.w3.org/1999/xlink',
};

function showsPictures(tag: string): boolean {
  return tag === 'image' || tag === 'feImage';
}

/**
 * Only whether reading throws matters here; checkSvgTree reads the picture again for its pixels.
 */
function isPictureUrl(value: string): boolean {
  try {
    readPictureUrl(value);
    return true;
  } catch {
    return false;
  }
}

const filterArea = new Set(['x', 'y', 'width', 'height']);

function isFilterPart(tag: string): boolean {
  return tag === 'filter' || tag.startsWith('fe');
}

function isFilterLength(value: string): boolean {
  // "-10%" is tested as -10, so percentages and plain lengths have separate ranges.
  return value.endsWith('%')
    ? isNumberWithin(plainNumber(value.slice(0, -1)), -1600, 1600)
    : isNumberWithin(plainNumber(value), -16_384, 16_384);
}

/** Filter settings whose cost grows with their numbers. */
const filterNumbers: Record<string, (value: string) => boolean> = {
  numOctaves: (value) => isNumberWithin(plainNumber(value), 0, 8),
  stdDeviation: (value) => numbersIn(value).every((number) => isNumberWithin(plainNumber(number), 0, 128)),
  radius: (value) => numbersIn(value).every((number) => isNumberWithin(plainNumber(number), 0, 128)),
  order: (value) => numbersIn(value).every((number) => isIntegerWithin(plainNumber(number), 1, 25)),
};

function numbersIn(list: string): string[] {
  // "0, 128" gives "0" and "128". An empty list gives one empty text, which plainNumber turns into
  // NaN.
  return list.trim().split(/[\s,]+/);
}

/** The number that the whole text is, in decimal digits; otherwise NaN. */
function plainNumber(text: string): number {
  // `Number` alone would read "0x10" as 16 and an empty text as 0.
  return /^\s*[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?\s*$/i.test(text) ? Number(text) : Number.NaN;
}
