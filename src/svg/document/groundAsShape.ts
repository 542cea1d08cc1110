import { parseSvgViewBox } from '../geometry/parseSvgViewBox';

/** Diagrams may have their ground as the style of a web page. It becomes a shape below all others, as drawings have theirs. */
export function groundAsShape(root: Element): void {
  const written = root.getAttribute('style') ?? '';
  const { style } = document.createElement('span');
  // What is no colour doesn't take the place of one.
  const rest = written.replace(plainGround, (_, color) => {
    style.backgroundColor = color;
    return '';
  });
  const fill = style.backgroundColor;
  if (!fill || noGround.test(fill)) return;
  root.setAttribute('style', rest);
  const ground = root.ownerDocument.createElementNS(root.namespaceURI, 'rect');
  const { x, y } = parseSvgViewBox(root.getAttribute('viewBox') ?? '') ?? { x: 0, y: 0 };
  // Its colour as a style, or a rule for all rectangles would paint it.
  const attributes = { x, y, width: '100%', height: '100%', style: `fill: ${fill}; stroke: none` };
  for (const [name, value] of Object.entries(attributes)) ground.setAttribute(name, `${value}`);
  root.prepend(ground);
}

const plainGround = /(?<=^|;)\s*background(?:-color)?\s*:([^;]*)(?:;|$)/g;
const noGround = /^(?:transparent|initial|inherit|unset|revert|revert-layer)$|^rgba\(.*, 0\)$|var\(/;
