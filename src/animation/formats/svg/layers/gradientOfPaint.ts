import type { Layer, LayerGradient, PreservedSvgElement } from '#animation/document';
import { type Affine, joinAffines, translation } from '../../geometry/affine';
import type { Viewport } from '../document/SvgArtwork';
import { readTransformList } from '../shapes/ownTransform';
import { parseSvgCoordinate } from '../style/parseSvgLength';
import { elementBox, fromSharesOf } from './elementBox';
import { elementNamedBy, linkedElement } from './elementNamedBy';
import { gradientStops } from './gradientStops';
import type { SvgReading } from './SvgReading';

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
  const box = isOfBox ? elementBox(reading, element) : undefined;
  if (isOfBox && !box) throw new Error('SVG gradient has no geometry.');
  const toLayer = joinAffines(translation(-layer.x, -layer.y), transform);
  const ofElement = box ? joinAffines(toLayer, fromSharesOf(box)) : toLayer;

  const spread = spreads.find((each) => each === (attribute('spreadMethod') ?? 'pad'));
  if (!spread) throw new Error('Invalid gradient spread.');
  const type = gradient.tag === 'linearGradient' ? 'linear' : 'radial';
  const whole = isOfBox ? unitSquare : reading.viewBox;
  return {
    type,
    coordinates: coordinateReaders[type](attribute, (text, side) => parseSvgCoordinate(text, sideLengths[side](whole))),
    matrix: [...joinAffines(ofElement, readTransformList(attribute('gradientTransform')))],
    width: layer.width,
    height: layer.height,
    spread,
    stops: gradientStops(chain, opacity),
  };
}

const spreads = ['pad', 'reflect', 'repeat'] as const;

/** The gradient and those that it takes missing attributes from. */
function inheritanceChain(reading: SvgReading, gradient: PreservedSvgElement): PreservedSvgElement[] {
  const chain: PreservedSvgElement[] = [];
  let next: PreservedSvgElement | undefined = gradient;
  while (next) {
    if (chain.includes(next) || chain.length > 32) throw new Error('Cyclic gradient reference.');
    chain.push(next);
    next = linkedElement(reading, next);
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
