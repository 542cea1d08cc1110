/*
 * Checks where `paintsTooMuch` draws the line for a document and `paintTooMuchTogether` for
 * several played at once. Most cases come in pairs that differ in one respect, such as the number
 * of layers, the time at which they show or what a track animates, with the limit somewhere
 * between. The builders make layers as large as the canvas, so that area alone doesn't tell the
 * cases apart.
 */
import { expect, test } from 'vitest';
import type { PreservedSvgElement } from '#svg';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import type { Layer, LayerClip, LayerGradient } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { pngOfSize } from '../testing/pngOfSize';
import { paintsTooMuch, paintTooMuchTogether } from './paintsTooMuch';

const empty = createProject();
const { width, height } = empty;
const layers = (count: number, fieldsOf: (k: number) => Partial<Layer>) =>
  Array.from({ length: count }, (_, k) => createLayer('rectangle', empty, { width, height, ...fieldsOf(k) }));
/**
 * A different `k` stands for a different photo. Each has 2048 × 2048, about 4.2 million pixels, so
 * ten make 42 million and fifty 210 million.
 */
const photo = (k: number) => ({ image: { source: pngOfSize(2048, 2048, k), width: 2048, height: 2048 } });
const artwork = (...children: PreservedSvgElement[]): Partial<Layer> => ({
  svg: { width, height, root: { tag: 'svg', attrs: {}, children } },
});
const element = (tag: string, attrs: Record<string, string>, ...children: PreservedSvgElement[]) => ({
  tag,
  attrs,
  children,
});
/**
 * Turbulence is computed for each pixel, so a few short elements make costly artwork.
 */
const cloud = [
  element('filter', { id: 'a' }, element('feTurbulence', { baseFrequency: '.05', numOctaves: '3' })),
  element('rect', { width: '900', height: '900', filter: 'url(#a)' }),
];
/**
 * The points run in a zigzag, (-200, -200), (200, -200), (-200, 200), (200, 200), so the closed
 * contour crosses itself in the middle.
 */
const square = [0, 1, 2, 3].map((k) => ({ x: k % 2 ? 200 : -200, y: k > 1 ? 200 : -200 }));
const clip: LayerClip = {
  width,
  height,
  shapes: [{ fillRule: 'nonzero', contours: [{ closed: true, points: square }] }],
};
/**
 * The colours are all the same because only the number of stops matters here. Offsets run from 0
 * to just below 1, with 0.999 as the last of a thousand.
 */
const rainbowOf = (colors: number): LayerGradient => ({
  type: 'linear',
  coordinates: [0, 0, 1, 1],
  matrix: [1, 0, 0, 1, 0, 0],
  width,
  height,
  spread: 'pad',
  stops: Array.from({ length: colors }, (_, k) => ({ offset: k / colors, color: '#000000', opacity: 1 })),
});
/**
 * A rotation stands in the transform of the layer's group and leaves the gradient's definition as
 * it was.
 */
const turning: Layer['tracks'] = { rotation: [{ id: 'a', time: 0, value: 9, easing: 'linear' }] };
/**
 * The width goes into `gradientTransform`, so a gradient on such a layer has a definition that
 * depends on time.
 */
const stretching: Layer['tracks'] = { width: [{ id: 'a', time: 0, value: 9, easing: 'linear' }] };
/**
 * A hundred points from side to side, only 4 apart in height, so that strokes 30 wide overlap many
 * of their neighbours.
 */
const scribble = Array.from({ length: 100 }, (_, k) => ({ x: k % 2 ? -200 : 200, y: 4 * k - 200 }));

// The last column tells whether it is too much. Fifty photos one after another pass, since each
// has its own twentieth of the time unit; the same fifty between 0.01 and 0.1 don't, so the
// moments to look at have to come from the layers' own in and out points.
test.each<[string, Layer[], boolean]>([
  ['200 areas as large as the canvas', layers(200, () => ({})), false],
  ['a photo on every layer, always the same', layers(200, () => photo(0)), false],
  ['ten photos', layers(10, photo), false],
  ['fifty photos', layers(50, photo), true],
  [
    'fifty photos, one after another',
    layers(50, (k) => ({ ...photo(k), inPoint: k / 20, outPoint: (k + 1) / 20 })),
    false,
  ],
  ['a few scribbles', layers(5, () => ({ kind: 'path', points: scribble, strokeWidth: 30, stroke: '#000' })), false],
  [
    '190 wide scribbles',
    layers(190, () => ({ kind: 'path', points: scribble, strokeWidth: 30, stroke: '#000' })),
    true,
  ],
  [
    'fifty photos that only show between two looks at even times',
    layers(50, (k) => ({ ...photo(k), inPoint: 0.01, outPoint: 0.1 })),
    true,
  ],
  [
    'loops of a few points',
    layers(100, () => ({
      kind: 'path',
      points: square.map((point) => ({ ...point, inX: -2000, inY: 3000, outX: 2000, outY: 3000 })),
      strokeWidth: 30,
      stroke: '#000',
    })),
    true,
  ],
  [
    'a photo in the artwork of ten layers',
    layers(10, (k) => artwork(element('image', { href: photo(k).image.source }))),
    false,
  ],
  [
    'a photo in the artwork of fifty',
    layers(50, (k) => artwork(element('image', { href: photo(k).image.source }))),
    true,
  ],
  ['one artwork with clouds', layers(1, () => artwork(...cloud)), false],
  ['200 artworks with clouds', layers(200, () => artwork(...cloud)), true],
  ['140 layers, each with a clip that fills it', layers(140, () => ({ clips: [clip] })), false],
  ['sixteen such clips for each', layers(140, () => ({ clips: Array(16).fill(clip) })), true],
  ['a few gradients of a thousand colours', layers(5, () => ({ fillGradient: rainbowOf(1000) })), false],
  ['two hundred of them', layers(200, () => ({ fillGradient: rainbowOf(1000) })), true],
  [
    'two hundred of a hundred colours that turn',
    layers(200, () => ({ fillGradient: rainbowOf(100), tracks: turning })),
    false,
  ],
  [
    'two hundred of a hundred colours that stretch',
    layers(200, () => ({ fillGradient: rainbowOf(100), tracks: stretching })),
    true,
  ],
  [
    'two hundred of ten colours that stretch',
    layers(200, () => ({ fillGradient: rainbowOf(10), tracks: stretching })),
    false,
  ],
])('%s', (_, shown, isTooMuch) => expect(paintsTooMuch({ ...empty, layers: shown })).toBe(isTooMuch));

test('a composition can hide nothing that shows for a moment', () => {
  // The same short interval as in the table, one level deeper: the times of layers inside a
  // composition must be looked at too.
  const inner = {
    ...createComposition(empty, 'Внутри'),
    layers: layers(50, (k) => ({ ...photo(k), inPoint: 0.01, outPoint: 0.1 })),
  };
  const outer = { ...empty, compositions: [inner], layers: [createCompositionInstanceLayer(empty, inner)] };
  expect(paintsTooMuch(outer)).toBe(true);
});

test('what may be shown alone may be too much for a list that plays several at once', () => {
  const bright = { ...empty, layers: layers(60, () => ({})) };
  const plain = { ...empty, layers: layers(1, () => ({})) };
  // Four entries hold at most four bright documents, 4 × 60 = 240 areas, which still passes. The
  // last six hold five bright ones and a plain one, 301 areas, although a bright one alone is
  // fine.
  const list = [plain, bright, ...Array(20).fill(plain), bright, bright, bright, bright, bright];
  expect([paintsTooMuch(bright), paintTooMuchTogether(list, 4), paintTooMuchTogether(list, 6)]).toEqual([
    false,
    false,
    true,
  ]);
});
