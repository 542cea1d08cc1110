import type { PreservedSvgElement } from '#animation/document';
import { rememberByElement, splitSvgStyle } from '#animation/svg';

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
  'font-family': '',
  'font-size': '',
  'font-weight': 'normal',
  'font-style': 'normal',
  'text-anchor': 'start',
  'letter-spacing': 'normal',
  'text-decoration': 'none',
};

export type SvgPresentation = Readonly<typeof initialPresentation>;

export function presentationOf(element: PreservedSvgElement, inherited: SvgPresentation): SvgPresentation {
  const own = ownPresentation(element);
  return own ? { ...inherited, ...own } : inherited;
}

const ownPresentation = rememberByElement((element): Partial<SvgPresentation> | undefined => {
  const written = [...Object.entries(element.attrs), ...declarationsOf(element)];
  const own = written.filter(
    ([name, value]) => value && value !== 'inherit' && Object.hasOwn(initialPresentation, name),
  );
  return own.length ? Object.fromEntries(own) : undefined;
});

/** What the element says of a property that others don't take from it. */
export function ownProperty(element: PreservedSvgElement, name: string): string | undefined {
  return declarationsOf(element).get(name) ?? element.attrs[name];
}

const declarationsOf = rememberByElement(
  ({ attrs }): ReadonlyMap<string, string> =>
    attrs.style ? new Map(splitSvgStyle(attrs.style).filter(([name, value]) => name && value)) : noDeclarations,
);

const noDeclarations: ReadonlyMap<string, string> = new Map();

/** The number at the start of a text, whatever unit follows. */
export function leadingNumber(text: string | undefined): number | undefined {
  const number = Number.parseFloat(text ?? '');
  return Number.isFinite(number) ? number : undefined;
}

/** An opacity from 0 to 1, also where it is written in percent. */
export function readOpacity(text: string | undefined): number {
  const number = leadingNumber(text) ?? 1;
  return Math.min(1, Math.max(0, text?.trim().endsWith('%') ? number / 100 : number));
}
