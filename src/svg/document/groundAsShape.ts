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
  for (const [name, value] of Object.entries({ x, y, width: '100%', height: '100%', fill, stroke: 'none' }))
    ground.setAttribute(name, `${value}`);
  root.prepend(ground);
}

const plainGround = /(?<=^|;)\s*background(?:-color)?\s*:([^;]*)(?:;|$)/g;
const noGround = /^(?:transparent|initial|inherit|unset|revert|revert-layer)$|^rgba\(.*, 0\)$|var\(/;
