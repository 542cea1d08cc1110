import type { GradientStop, Layer, LayerGradient, PreservedSvgElement } from '#animation/document';
import type { Affine } from '../../lottie/gradients/affine';
import { joinTransforms, readTransformList, translation } from '../geometry/transforms';
import { parseSvgColor } from '../style/parseSvgColor';
import { parseSvgLength } from '../style/parseSvgLength';
import { readSvgStyleDeclarations } from '../style/readSvgStyleDeclarations';
import type { Viewport } from '../svgViewport';
import { elementBox, fromSharesOf } from './elementBox';
import { elementNamedBy } from './elementNamedBy';
import type { SvgReading } from './SvgReading';
import { linkOf } from './shownBy';

/** The gradient that a paint names, fitted to the layer made from the element; none for a plain colour. */
export function gradientOfPaint(
  reading: SvgReading,
  { paint, opacity }: { paint: string; opacity: number },
  element: PreservedSvgElement,
  transform: Affine,
  layer: Layer,
): LayerGradient | undefined {
  if (!paint.startsWith('url(')) return undefined;
  const gradient = elementNamedBy(reading, paint, ['linearGradient', 'radialGradient']);
  if (!gradient) throw new Error('SVG paint server requires preserved artwork.');
  const chain = inheritanceChain(reading, gradient);
  const attribute = (name: string) => chain.find(({ attrs }) => attrs[name] !== undefined)?.attrs[name];

  const units = attribute('gradientUnits') ?? 'objectBoundingBox';
  const isOfBox = units === 'objectBoundingBox';
  if (!isOfBox && units !== 'userSpaceOnUse') throw new Error('Invalid SVG gradient units.');
  const box = isOfBox ? elementBox(reading, element, []) : undefined;
  if (isOfBox && !box) throw new Error('SVG gradient has no geometry.');
  const toLayer = joinTransforms(translation(-layer.x, -layer.y), transform);
  const ofElement = box ? joinTransforms(toLayer, fromSharesOf(box)) : toLayer;

  const spread = spreads.find((each) => each === (attribute('spreadMethod') ?? 'pad'));
  if (!spread) throw new Error('Invalid gradient spread.');
  const type = gradient.tag === 'linearGradient' ? 'linear' : 'radial';
  const whole = isOfBox ? unitSquare : reading.viewBox;
  return {
    type,
    coordinates: coordinateReaders[type](attribute, (text, side) => readCoordinate(text, sideLengths[side](whole))),
    matrix: [...joinTransforms(ofElement, readTransformList(attribute('gradientTransform')))],
    width: layer.width,
    height: layer.height,
    spread,
    stops: readStops(chain, opacity),
  };
}

const spreads = ['pad', 'reflect', 'repeat'] as const;

/** The gradient and those that it takes missing attributes from. */
function inheritanceChain({ elementNamed }: SvgReading, gradient: PreservedSvgElement): PreservedSvgElement[] {
  const chain: PreservedSvgElement[] = [];
  let next: PreservedSvgElement | undefined = gradient;
  while (next) {
    if (chain.includes(next) || chain.length > 32) throw new Error('Cyclic gradient reference.');
    chain.push(next);
    next = elementNamed(linkOf(next)?.slice(1) ?? '');
  }
  return chain;
}

type Attribute = (name: string) => string | undefined;
type Side = keyof typeof sideLengths;

const coordinateReaders: Record<
  LayerGradient['type'],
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

/** What 100% of a coordinate is. */
const sideLengths = {
  x: ({ width }: Pick<Viewport, 'width'>) => width,
  y: ({ height }: Pick<Viewport, 'height'>) => height,
  diagonal: ({ width, height }: Pick<Viewport, 'width' | 'height'>) => Math.hypot(width, height) / Math.SQRT2,
};

function readCoordinate(text: string, whole: number): number {
  const trimmed = text.trim();
  return trimmed.endsWith('%') ? (parseSvgLength(trimmed.slice(0, -1)) / 100) * whole : parseSvgLength(trimmed);
}

function readStops(chain: PreservedSvgElement[], paintOpacity: number): GradientStop[] {
  let reached = 0;
  const stopLists = chain.map(({ children }) =>
    children.filter((child) => typeof child !== 'string' && child.tag === 'stop'),
  );
  const stops = stopLists.find((list) => list.length) ?? [];
  return stops.flatMap((stop) => {
    if (typeof stop === 'string') return [];
    const declared = (name: string) => readSvgStyleDeclarations(stop).get(name) || stop.attrs[name];
    reached = Math.max(reached, clampShare(readCoordinate(stop.attrs.offset ?? '0', 1)));
    const written = declared('stop-color') ?? '#000000';
    const color = parseSvgColor(/^currentcolor$/i.test(written) ? (declared('color') ?? '#000000') : written);
    return [
      {
        offset: reached,
        color: color === 'transparent' ? '#00000000' : color,
        opacity: paintOpacity * clampShare(parseSvgLength(declared('stop-opacity'), 1)),
      },
    ];
  });
}

function clampShare(value: number): number {
  return Math.min(1, Math.max(0, value));
}
