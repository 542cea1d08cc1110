/*
 * Resolves how one element is painted from its style declarations, its attributes and its parent's
 * finished style, so parents have to be resolved before their children. A declaration wins over
 * the attribute of the same name, and a missing value falls back to the inherited one, or to a
 * fixed default where the property isn't inherited. A property that would change the picture but
 * has no counterpart in the result throws instead of being dropped.
 */
import { clamp } from '#basics';
import { type PreservedSvgElement, parseSvgLength, readSvgStyleDeclarations } from '#svg';
import { changesNothing, unsupportedProperties } from './changesNothing';
import { parseSvgColor } from './parseSvgColor';
import type { SvgStyle } from './SvgStyle';

/** The element's style, given its parent's. */
export function parseSvgStyle(element: PreservedSvgElement, inherited: SvgStyle): SvgStyle {
  const declarations = readSvgStyleDeclarations(element);
  // Of the attributes, only those on the unsupported list are checked, since others such as `d` or
  // `id` aren't styles; declarations are all checked.
  const unread = unsupportedProperties.flatMap((name) => (name in element.attrs ? [[name, element.attrs[name]]] : []));
  for (const [name, value] of [...unread, ...declarations])
    if (value && !readProperties.has(name) && !changesNothing(name, value))
      throw new Error(`Unsupported SVG style “${name}”. Flatten it before importing.`);
  const declared = (name: string) => declarations.get(name) ?? element.attrs[name];

  const colorText = declared('color');
  // Resolved before the paints, because `currentcolor` means this element's own colour and not its
  // parent's.
  const color = colorText ? parseSvgColor(colorText) : inherited.color;
  const paint = (name: 'fill' | 'stroke') => {
    const text = declared(name);
    if (!text) return inherited[name];
    if (/^currentcolor$/i.test(text)) return color;
    return text.startsWith('url(') ? text : parseSvgColor(text);
  };
  const share = (name: string, fallback: number) => clamp(parseSvgLength(declared(name), fallback), 0, 1);
  const clip = declared('clip-path');
  // `clip` is left out unless it is declared and not `none`. Once `hidden` is true it stays so for
  // all descendants, whatever their own `display` says.
  return {
    fill: paint('fill'),
    stroke: paint('stroke'),
    color,
    linecap: oneOf(linecaps, declared('stroke-linecap'), inherited.linecap),
    linejoin: oneOf(linejoins, declared('stroke-linejoin'), inherited.linejoin),
    miterlimit: parseSvgLength(declared('stroke-miterlimit'), inherited.miterlimit),
    strokeWidth: parseSvgLength(declared('stroke-width'), inherited.strokeWidth),
    opacity: share('opacity', 1),
    fillOpacity: share('fill-opacity', inherited.fillOpacity),
    strokeOpacity: share('stroke-opacity', inherited.strokeOpacity),
    fillRule: oneOf(fillRules, declared('fill-rule'), inherited.fillRule, 'Invalid SVG fill-rule.'),
    clipRule: oneOf(fillRules, declared('clip-rule'), inherited.clipRule, 'Invalid SVG clip-rule.'),
    ...(clip && clip !== 'none' && { clip }),
    hidden: inherited.hidden || declared('display') === 'none',
  };
}

const readProperties = new Set(
  [
    'fill stroke color opacity display clip-path fill-opacity fill-rule clip-rule',
    'stroke-width stroke-opacity stroke-linecap stroke-linejoin stroke-miterlimit',
  ].flatMap((names) => names.split(' ')),
);

const linecaps = ['butt', 'round', 'square'] as const;
const linejoins = ['miter', 'round', 'bevel'] as const;
const fillRules = ['nonzero', 'evenodd'] as const;

function oneOf<Word extends string>(
  words: readonly Word[],
  text: string | undefined,
  inherited: Word,
  fault = 'SVG stroke style requires preserved artwork.',
): Word {
  if (!text) return inherited;
  // The match is exact, so `Round` throws, while a missing value inherits.
  const word = words.find((each) => each === text);
  if (!word) throw new Error(fault);
  return word;
}
