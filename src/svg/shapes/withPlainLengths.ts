import type { PreservedSvgElement } from '../artwork/PreservedSvgElement';
import { parseSvgViewBox } from '../geometry/parseSvgViewBox';
import { sideLengths } from '../style/parseSvgLength';

/**
 * The drawing with the lengths of its shapes in pixels, also where they are written as shares of the frame around them.
 * Grounds mostly are "100%" wide and high. What is measured by the box of something else stays as it was.
 */
export function withPlainLengths(
  element: PreservedSvgElement,
  frame: Readonly<Record<'width' | 'height', number>>,
): PreservedSvgElement {
  const { tag, attrs, children } = element;
  if (Object.values(attrs).includes('objectBoundingBox') || tag === 'pattern') return element;
  const inner = parseSvgViewBox(attrs.viewBox ?? '') ?? frame;
  const lengths = shapes.has(tag)
    ? Object.entries(attrs).flatMap(([name, text]) => plainLength(name, text, frame))
    : [];
  const plain = children.map((child) => (typeof child === 'string' ? child : withPlainLengths(child, inner)));
  if (!lengths.length && plain.every((child, k) => child === children[k])) return element;
  return { tag, attrs: { ...attrs, ...Object.fromEntries(lengths) }, children: plain };
}

const shapes: ReadonlySet<string> = new Set(['rect', 'circle', 'ellipse', 'line', 'image']);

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

function plainLength(
  name: string,
  text: string,
  frame: Readonly<Record<'width' | 'height', number>>,
): [string, string][] {
  const percent = sides[name] && /^\s*([+-]?[\d.]+)%\s*$/.exec(text)?.[1];
  return percent ? [[name, `${(Number(percent) / 100) * sideLengths[sides[name]](frame)}`]] : [];
}
