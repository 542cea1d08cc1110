import { clamp } from '#basics';
import type { PreservedSvgElement } from '#svg';
import { farthest } from '../vectors/pathDataToVectorNetwork';

/** The properties that elements take from those around them, as written. */
export const initialPresentation = {
  fill: 'currentColor',
  stroke: 'none',
  color: '',
  visibility: 'visible',
  'stroke-width': '1',
  'stroke-linecap': 'butt',
  'stroke-linejoin': 'miter',
  'stroke-dasharray': 'none',
  'stroke-dashoffset': '0',
  'fill-rule': 'nonzero',
  'clip-rule': 'nonzero',
  'fill-opacity': '1',
  'stroke-opacity': '1',
  'paint-order': 'normal',
  'font-family': '',
  'font-size': '',
  'font-weight': 'normal',
  'font-style': 'normal',
  'text-anchor': 'start',
  direction: 'ltr',
  'letter-spacing': 'normal',
  'text-decoration': 'none',
};

export type SvgPresentation = Readonly<typeof initialPresentation>;

/** The properties of which a style counts more than an attribute: these, and some that others don't take from their element. */
export const styledProperties: ReadonlySet<string> = new Set([
  ...Object.keys(initialPresentation),
  'opacity',
  'clip-path',
  'mask',
  'mask-type',
  'filter',
  'marker-start',
  'marker-mid',
  'marker-end',
  'display',
  'mix-blend-mode',
]);

export function presentationOf({ attrs }: PreservedSvgElement, inherited: SvgPresentation): SvgPresentation {
  const own: Record<string, string> = {};
  let saysSomething = false;
  for (const name in attrs) {
    if (!Object.hasOwn(initialPresentation, name) || !attrs[name] || attrs[name] === 'inherit') continue;
    own[name] = attrs[name];
    saysSomething = true;
  }
  return saysSomething ? { ...inherited, ...own } : inherited;
}

/** The number at the start of a text, whatever unit follows. One that no design could hold is as large as it may be. */
export function leadingNumber(text: string | undefined): number | undefined {
  const number = Number.parseFloat(text ?? '');
  return Number.isFinite(number) ? clamp(number, -farthest, farthest) : undefined;
}

/** An opacity from 0 to 1, also where it is written in percent. */
export function readOpacity(text: string | undefined): number {
  const number = leadingNumber(text) ?? 1;
  return clamp(text?.trim().endsWith('%') ? number / 100 : number, 0, 1);
}
