import { expect, test } from 'vitest';
import { pngOfSize } from '../pictures/pngOfSize';
import type { PreservedSvg, PreservedSvgElement } from '../project/AnimationProject';
import { validatePreservedSvg } from './validatePreservedSvg';

type Attributes = Record<string, string>;

function element(tag: string, attrs: Attributes = {}, ...children: PreservedSvgElement['children']) {
  return { tag, attrs, children };
}

function artwork(...children: PreservedSvgElement['children']): PreservedSvg {
  return { root: element('svg', {}, ...children), width: 9, height: 9 };
}

const many = (count: number, make: (index: number) => PreservedSvgElement) =>
  Array.from({ length: count }, (_, index) => make(index));
const images = (...urls: string[]) => urls.map((href) => element('image', { href }));
const nested = (depth: number): PreservedSvgElement => element('g', {}, ...(depth > 1 ? [nested(depth - 1)] : []));

/** Each group shows the next one ten times. */
const unfolding = (levels: number, nameOf: (level: number) => string = (level) => `a${level}`) =>
  many(levels, (level) =>
    element(
      'g',
      { id: `a${level}` },
      ...many(level + 1 < levels ? 10 : 0, () => element('use', { href: `#${nameOf(level + 1)}` })),
    ),
  );

test.each([
  [
    'styles, texts and references',
    artwork(
      element('style', {}, '.a{fill:url(#g)}'),
      element('linearGradient', { id: 'g' }),
      element('text', { class: 'a' }, 'Я', element('tspan', {}, '<script>')),
    ),
  ],
  ['64 levels', artwork(nested(64))],
  ['256 filter steps', artwork(element('filter', {}, ...many(256, () => element('feFlood'))))],
  ['one big picture shown 5 times', artwork(...images(...Array(5).fill(pngOfSize(2048, 2048))))],
  ['1,000 drawn groups', artwork(...unfolding(4))],
])('artwork with %s passes', (_, svg) => expect(() => validatePreservedSvg(svg)).not.toThrow());

const badViewport = 'Invalid preserved SVG viewport.';
const badElement = 'Invalid preserved SVG element.';
const badAttribute = 'Unsafe SVG attribute.';
const tooDeep = 'SVG nesting or element limit exceeded.';
const endless = 'SVG reference expansion exceeds safe limits.';
const missing = 'Missing local SVG reference.';
const anything = (value: unknown) => value as PreservedSvgElement;

test.each<[string, unknown, string]>([
  ['null', null, badViewport],
  ['a root that is a group', { ...artwork(), root: element('g') }, badViewport],
  ['no width', { ...artwork(), width: 0 }, badViewport],
  ['a field more', { ...artwork(), markup: '' }, badViewport],
  ['a script', artwork(element('script')), badElement],
  ['a child of null', artwork(anything(null)), badElement],
  ['a list as an element', artwork(anything(['g'])), badElement],
  ['an element without children', artwork(anything({ tag: 'g', attrs: {} })), badElement],
  ['an event', artwork(element('g', { onload: 'a' })), badAttribute],
  ['an attribute that is no text', artwork(element('g', anything({ id: ['a'] }) as never)), badAttribute],
  ['an attribute named "__proto__"', artwork(element('g', JSON.parse('{"__proto__":"a"}'))), badAttribute],
  ['text in a group', artwork(element('g', {}, 'a')), 'Unexpected SVG text.'],
  ['a style sheet that imports', artwork(element('style', {}, '@import "a";')), 'Unsafe SVG stylesheet.'],
  [
    'an element in a title, which a page would read as HTML',
    artwork(element('title', {}, element('style'))),
    badElement,
  ],
  ['65 levels', artwork(nested(65)), tooDeep],
  ['10,001 elements', artwork(...many(10_000, () => element('g'))), tooDeep],
  ['more than 2 MB', artwork(element('text', {}, 'я'.repeat(1_000_001))), 'Preserved SVG exceeds 2 MB.'],
  ['257 filter steps', artwork(...many(257, () => element('feFlood'))), 'SVG filter complexity exceeds safe limits.'],
  [
    '5 big pictures',
    artwork(...images(...[1, 2, 3, 4, 5].map((variant) => pngOfSize(2048, 2048, variant)))),
    'Embedded SVG images exceed the 16 megapixel decode budget.',
  ],
  ['a reference to nothing', artwork(element('use', { href: '#a' })), missing],
  ['a reference to nothing in a style sheet', artwork(element('style', {}, 'a{fill:url(#a)}')), missing],
  ['a group that shows itself', artwork(element('g', { id: 'a' }, element('use', { href: '#a' }))), endless],
  ['a mask in itself', artwork(element('mask', { id: 'a' }, element('g', { style: 'mask:url(#a)' }))), endless],
  ['groups that unfold to a million', artwork(...unfolding(7)), endless],
  [
    'the same under names that only a browser decodes',
    artwork(...unfolding(7, (level) => `%61${level}`), ...many(7, (level) => element('g', { id: `%61${level}` }))),
    missing,
  ],
])('artwork with %s is refused', (_, svg, message) => {
  expect(() => validatePreservedSvg(svg)).toThrow(new Error(message));
});

test('artwork that passed can no longer be changed', () => {
  const svg = artwork(element('g'));
  validatePreservedSvg(svg);
  expect(() => svg.root.children.push(element('script'))).toThrow(TypeError);
  expect(() => Object.assign(svg.root.attrs, { onload: 'a' })).toThrow(TypeError);
});
