import { expect, test } from 'vitest';
import type { PreservedSvgElement } from '#svg';
import type { PreservedSvg } from '../project/AnimationProject';
import { pngOfSize } from '../testing/pngOfSize';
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

/** As big as the screen, so that filters and masks have much to do. */
const full = (attrs: Attributes = {}) => element('rect', { width: '900', height: '900', ...attrs });
const sheet = (css: string) => element('style', {}, css);
const blurs = (count: number, attrs: Attributes = {}) =>
  element('filter', { id: 'a', ...attrs }, ...many(count, () => element('feGaussianBlur', { stdDeviation: '3' })));
const maskOf = (count: number) => element('mask', { id: 'a' }, ...many(count, () => full()));

test.each([
  [
    '9,000 paths that a class gives a gradient',
    [
      sheet('.a{fill:url(#a);opacity:.9}'),
      element('linearGradient', { id: 'a' }),
      ...many(9000, () => full({ class: 'a' })),
    ],
  ],
  ['200 blurred shapes', [blurs(1), ...many(200, () => full({ filter: 'url(#a)' }))]],
  [
    'arrows on 4,000 lines',
    [element('marker', { id: 'a' }, full()), ...many(4000, () => element('line', { 'marker-end': 'url(#a)' }))],
  ],
  [
    'a pattern of rectangles for all rectangles',
    [sheet('rect{fill:url(#a)}'), element('pattern', { id: 'a' }, full()), ...many(2000, () => full())],
  ],
  [
    'colours from variables of variables',
    [
      sheet(
        '*{--a:1 2 3;--b:rgb(var(--a) / .5);--c:color-mix(in oklab,var(--b),rgb(from var(--b,red) r g calc(b + 9)))}',
      ),
      ...many(2000, () => full({ fill: 'var(--c)' })),
    ],
  ],
  ['a mask for the class of a few shapes', [sheet('.a{mask:url(#a)}'), maskOf(100), ...many(2000, () => full())]],
])('artwork with %s is quick enough to draw', (_, content) => {
  expect(() => validatePreservedSvg(artwork(...content))).not.toThrow();
});

test.each([
  ['filter', [sheet('.a{filter:url(#a)}'), blurs(1), ...many(1000, () => full({ class: 'a' }))]],
  ['filter function', many(1000, () => full({ filter: 'blur(9px)' }))],
  [
    'filter that uses each result twice',
    [
      blurs(1),
      full({ filter: 'url(#b)' }),
      element(
        'filter',
        { id: 'b' },
        ...many(30, (k) => element('feBlend', { in: `${k}`, in2: `${k}`, result: `${k + 1}` })),
      ),
    ],
  ],
  [
    'blur of enlarged shapes',
    [sheet('.a{filter:url(#a)}'), blurs(1), ...many(90, () => full({ class: 'a', transform: 'scale(99)' }))],
  ],
  [
    'filter taken over from the group',
    [sheet('rect{filter:inherit}'), blurs(1), element('g', { filter: 'url(#a)' }, full())],
  ],
  [
    'mask given by the last part of a selector',
    [sheet('g,svg rect.a{mask:url(#a)}'), maskOf(100), ...many(1000, () => full({ class: 'b a' }))],
  ],
  ['mask that masks its own content', [sheet('rect{mask:url(#a)}'), maskOf(300), full()]],
  [
    'marker on each vertex',
    [
      element('marker', { id: 'a' }, full()),
      element('g', { 'marker-mid': 'url(#a)' }, element('path', { d: 'M0 0'.padEnd(200_000, 'L1 1') })),
    ],
  ],
  [
    'long path',
    [
      element('path', { id: 'a', d: 'M0 0'.padEnd(400_000, 'L1 1') }),
      ...many(100, () => element('use', { href: '#a' })),
    ],
  ],
  [
    'variable',
    [
      sheet(`*{--a:${'1'.repeat(999)};--b:var(--a)var(--a);--c:var(--b)var(--b);--d:var(--c)var(--c);fill:var(--d)}`),
      ...many(9000, () => full()),
    ],
  ],
  [
    'function by variables in each other',
    [
      sheet(`*{${Array.from({ length: 30 }, (_, k) => `--a${k + 1}:color-mix(in srgb,var(--a${k}),red)`).join(';')}}`),
      full({ fill: 'var(--a30)' }),
    ],
  ],
  [
    'function from element to element',
    [
      sheet('.a{--a:color-mix(in srgb,var(--b),red)}\n.b{--b:color-mix(in srgb,VAR(--a),red)}'),
      full({ fill: 'var(--a)' }),
    ],
  ],
  [
    'search for siblings',
    [sheet('g ~ rect{fill:red}\ng + g ~ rect{fill:red}\ng ~ g ~ g ~ rect{fill:red}'), ...many(9000, () => full())],
  ],
  ['style for each element', [sheet(Array(100).fill('*{fill:red}').join('\n')), ...many(2000, () => element('g'))]],
])('artwork that repeats a %s too often is refused', (_, content) => {
  expect(() => validatePreservedSvg(artwork(...content))).toThrow('SVG drawing complexity exceeds safe limits.');
});

const mixed = (times: number) => `${'color-mix(in srgb,'.repeat(times)}red${',")")'.repeat(times)}`;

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
  [
    'colours mixed thirty times over',
    artwork(element('rect', { fill: 'color-mix(in srgb,'.repeat(30) })),
    badAttribute,
  ],
  ['the same in a style', artwork(element('rect', { style: `fill:${mixed(30)}` })), badAttribute],
  ['the same in a style sheet', artwork(sheet(`a{fill:${mixed(30)}}`)), 'Unsafe SVG stylesheet.'],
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
  expect(() => Object.assign(svg.root.children, [element('script')])).toThrow(TypeError);
  expect(() => Object.assign(svg.root.attrs, { onload: 'a' })).toThrow(TypeError);
});
