import type { PreservedSvgElement } from '../artwork/PreservedSvgElement';
import { sideLengths } from '../style/parseSvgLength';

type Size = Readonly<Record<'width' | 'height', number>>;

/**
 * The drawing with the lengths of its shapes in pixels, also where they are written as shares of the frame around them.
 * Grounds mostly are "100%" wide and high. What is measured by the box of something else stays as it was.
 */
export function withPlainLengths(element: PreservedSvgElement, frame: Size): PreservedSvgElement {
  const { tag, attrs, children } = element;
  if (Object.values(attrs).includes('objectBoundingBox') || tag === 'pattern') return element;
  const plain = children.map((child) => (typeof child === 'string' ? child : withPlainLengths(child, frame)));
  const own = withOwnPlainLengths(element, frame);
  return plain.every((child, k) => child === children[k]) ? own : { ...own, children: plain };
}

/** The same for one element alone, which is the very same where nothing is a share. */
export function withOwnPlainLengths(element: PreservedSvgElement, frame: Size): PreservedSvgElement {
  const { tag, attrs } = element;
  if (!placed.has(tag)) return element;
  const lengths = Object.entries(attrs).flatMap(([name, text]) => plainLength(name, text, frame));
  return lengths.length ? { ...element, attrs: { ...attrs, ...Object.fromEntries(lengths) } } : element;
}

const placed: ReadonlySet<string> = new Set(['rect', 'circle', 'ellipse', 'line', 'image', 'use', 'symbol', 'svg']);

const sides: Readonly<Record<string, keyof typeof sideLengths>> = {
  x: 'x',
  width: 'x',
  rx: 'x',
  cx: 'x',
  x1: 'x',
  x2: 'x',
  y: 'y',
  height: 'y',
  ry: 'y',
  cy: 'y',
  y1: 'y',
  y2: 'y',
  r: 'diagonal',
};

function plainLength(name: string, text: string, frame: Size): [string, string][] {
  const percent = sides[name] && /^\s*([+-]?[\d.]+)%\s*$/.exec(text)?.[1];
  return percent ? [[name, `${(Number(percent) / 100) * sideLengths[sides[name]](frame)}`]] : [];
}
