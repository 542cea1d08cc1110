import { readColor } from '#design/scene';
import {
  inertNamespace,
  inlineStyleSheets,
  type PreservedSvgElement,
  preservedSvgAttributes,
  splitSvgStyle,
  wrapSvgText,
} from '#svg';
import { type CssVariables, createVariableReader, noVariables } from './createVariableReader';
import { styledProperties } from './SvgPresentation';

/** Whether text is an SVG document, and not just one that mentions SVG. */
export function isSVGMarkup(text: string): boolean {
  return beginning.test(text) && parseSvgMarkup(text) !== null;
}

const comments = String.raw`(?:<!--(?:(?!-->)[\s\S])*-->\s*)*`;
const beginning = new RegExp(
  String.raw`^\s*(?:<\?xml(?:(?!\?>)[\s\S])*\?>\s*)?${comments}(?:<!DOCTYPE[^>[]*(?:\[[^\]]*\]\s*)?>\s*${comments})?<svg[\s>]`,
  'i',
);

/** The `svg` element of a document, with its style sheets written into its elements; null for what is none. */
export function parseSvgMarkup(text: string): PreservedSvgElement | null {
  const [root, ...others] = parseSvgContent(text)?.children ?? [];
  return typeof root === 'object' && root.tag === 'svg' && !others.length ? root : null;
}

/** An element with what may stand in an `svg` element, which says by itself what "xlink" means; null for what can't be read. */
export function parseSvgContent(text: string): PreservedSvgElement | null {
  try {
    const wrapper = wrapSvgContent(text);
    inlineStyleSheets(wrapper, { areSheetsRead: false });
    return copyElement(wrapper, 0, noVariables, createVariableReader());
  } catch {
    return null;
  }
}

/** The same as an element of a page, in which nothing moves, runs, loads or counts as a style. Throws for what can't be read. */
export function wrapSvgContent(text: string): Element {
  const wrapper = wrapSvgText(text, true);
  takeFirstAnimatedValues(wrapper);
  for (const animation of wrapper.querySelectorAll('animate, animateTransform, animateMotion, animateColor, set'))
    animation.remove();
  return wrapper;
}

/** Gives shapes the sizes that only their animations know, as those begin. */
function takeFirstAnimatedValues(root: Element): void {
  const animations = root.querySelectorAll('animate[attributeName]');
  const named = new Map(animations.length ? Array.from(root.querySelectorAll('[id]'), (each) => [each.id, each]) : []);
  for (const animation of animations) {
    const name = animation.getAttribute('attributeName') ?? '';
    const target = animation.getAttribute('href') ?? animation.getAttribute('xlink:href');
    const shape = target ? named.get(target.slice(1)) : animation.parentElement;
    const first = animation.getAttribute('values')?.split(';')[0] ?? animation.getAttribute('from');
    if (first && sizes.has(name) && shape && !shape.hasAttribute(name)) shape.setAttribute(name, first);
  }
}

const sizes: ReadonlySet<string> = new Set(['r', 'rx', 'ry', 'width', 'height', 'd', 'points']);

/** With what its style says among its attributes. `around` are the variables of its parents. */
function copyElement(
  element: Element,
  depth: number,
  around: CssVariables,
  readVariables: ReturnType<typeof createVariableReader>,
): PreservedSvgElement {
  if (depth > deepest) throw new Error('SVG nesting or element limit exceeded.');
  const tag = element.localName;
  const attrs: Record<string, string> = {};
  for (const written of element.getAttributeNames()) {
    // Writers may call it otherwise than "xlink".
    const name = written.endsWith(':href') ? 'xlink:href' : written;
    if (preservedSvgAttributes.has(name)) attrs[name] = element.getAttribute(written) ?? '';
  }
  const declarations = splitSvgStyle(attrs.style);
  const variables: CssVariables = attrs.style?.includes('--')
    ? Object.assign(Object.create(around), Object.fromEntries(declarations))
    : around;
  const plainValue = (value: string) => (value.includes('var(') ? readVariables(value, variables) : value);
  for (const name in attrs) if (name !== 'style') attrs[name] = plainValue(attrs[name]);
  for (const [name, value] of declarations) {
    if (!value || !styledProperties.has(name)) continue;
    const plain = plainValue(value);
    // A colour that can't be read doesn't take the place of one that can.
    if (!paints.has(name) || isPaint(plain)) attrs[name] = plain;
  }
  const children: (PreservedSvgElement | string)[] = [];
  const hasText = tag === 'text' || tag === 'tspan';
  for (let child = element.firstChild; child; child = child.nextSibling) {
    if (child instanceof Element) {
      if (child.namespaceURI === inertNamespace) children.push(copyElement(child, depth + 1, variables, readVariables));
    } else if (hasText && child instanceof Text) children.push(child.data);
  }
  return { tag, attrs, children };
}

const paints: ReadonlySet<string> = new Set(['fill', 'stroke', 'color']);

function isPaint(text: string): boolean {
  return /^\s*(?:none|inherit|currentcolor|url\(.*)\s*$/is.test(text) || readColor(text) !== undefined;
}

/** More groups in one another would be a design that nobody can work with. */
const deepest = 100;
