import { type Affine, clamp } from '#basics';
import type { PreservedSvgElement } from '../artwork/PreservedSvgElement';
import { childElements } from '../childElements';
import { linkedElement, type NamedElements } from '../elementNamedBy';
import { readTransformList } from '../shapes/ownTransform';
import { parseSvgCoordinate, parseSvgLength, sideLengths } from '../style/parseSvgLength';
import { readSvgStyleDeclarations } from '../style/readSvgStyleDeclarations';

/** A gradient as its document says it, with all that it takes from others. */
export interface SvgGradient {
  type: 'linear' | 'radial';
  spread: (typeof spreads)[number];
  /** From x1, y1 to x2, y2; or cx, cy, r, fx, fy and fr. */
  coordinates: number[];
  /** Whether the coordinates are shares of the box around what it paints. */
  isOfBox: boolean;
  transform: Affine;
  /** None lies before the one above it. */
  stops: { offset: number; color: string; opacity: number }[];
}

/** `viewBox` is what shares of lengths are taken from where the gradient isn't of a box. */
export function readSvgGradient(
  names: NamedElements,
  gradient: PreservedSvgElement,
  viewBox: Readonly<Record<'width' | 'height', number>>,
): SvgGradient {
  const chain = inheritanceChain(names, gradient);
  const attribute = (name: string) => chain.find(({ attrs }) => attrs[name] !== undefined)?.attrs[name];
  const units = attribute('gradientUnits') ?? 'objectBoundingBox';
  const isOfBox = units === 'objectBoundingBox';
  if (!isOfBox && units !== 'userSpaceOnUse') throw new Error('Invalid SVG gradient units.');
  const spread = spreads.find((each) => each === (attribute('spreadMethod') ?? 'pad'));
  if (!spread) throw new Error('Invalid gradient spread.');
  const type = gradient.tag === 'linearGradient' ? 'linear' : 'radial';
  const whole = isOfBox ? unitSquare : viewBox;
  return {
    type,
    isOfBox,
    coordinates: coordinateReaders[type](attribute, (text, side) => parseSvgCoordinate(text, sideLengths[side](whole))),
    transform: readTransformList(attribute('gradientTransform')),
    spread,
    stops: readStops(chain),
  };
}

const spreads = ['pad', 'reflect', 'repeat'] as const;

/** The gradient and those that it takes missing attributes from. */
function inheritanceChain(names: NamedElements, gradient: PreservedSvgElement): PreservedSvgElement[] {
  const chain: PreservedSvgElement[] = [];
  let next: PreservedSvgElement | undefined = gradient;
  while (next) {
    if (chain.includes(next) || chain.length > 32) throw new Error('Cyclic gradient reference.');
    chain.push(next);
    next = linkedElement(names, next);
  }
  return chain;
}

/** The stops of the first gradient that has any. */
function readStops(gradients: readonly PreservedSvgElement[]): SvgGradient['stops'] {
  const lists = gradients.map((gradient) => childElements(gradient).filter(({ tag }) => tag === 'stop'));
  const stops = lists.find((list) => list.length) ?? [];
  let offset = 0;
  return stops.map((stop) => {
    const declared = (name: string) => readSvgStyleDeclarations(stop).get(name) || stop.attrs[name];
    offset = Math.max(offset, clamp(parseSvgCoordinate(stop.attrs.offset ?? '0', 1), 0, 1));
    const color = declared('stop-color') ?? '#000000';
    return {
      offset,
      color: /^currentcolor$/i.test(color) ? (declared('color') ?? '#000000') : color,
      opacity: clamp(parseSvgLength(declared('stop-opacity'), 1), 0, 1),
    };
  });
}

type Attribute = (name: string) => string | undefined;
type Side = keyof typeof sideLengths;

const coordinateReaders: Record<
  SvgGradient['type'],
  (attribute: Attribute, read: (text: string, side: Side) => number) => number[]
> = {
  linear: (attribute, read) => [
    read(attribute('x1') ?? '0', 'x'),
    read(attribute('y1') ?? '0', 'y'),
    read(attribute('x2') ?? '100%', 'x'),
    read(attribute('y2') ?? '0', 'y'),
  ],
  radial(attribute, read) {
    const [cx, cy] = [attribute('cx') ?? '50%', attribute('cy') ?? '50%'];
    return [
      read(cx, 'x'),
      read(cy, 'y'),
      read(attribute('r') ?? '50%', 'diagonal'),
      read(attribute('fx') ?? cx, 'x'),
      read(attribute('fy') ?? cy, 'y'),
      read(attribute('fr') ?? '0', 'diagonal'),
    ];
  },
};

const unitSquare = { width: 1, height: 1 };
