/*
 * Checks whole documents that the Lottie writer makes from small scenes: how keys and curves are
 * carried over, how compositions become assets, and what makes the writer throw. The helper puts
 * the given layers into a scene that knows two compositions, which reach the file only if a
 * visible layer leads to them.
 */
import { expect, test } from 'vitest';
import type { Layer } from '#animation/document';
import { ball, emptyScene, keys, radialGradient, shape, stage } from '../testing/vectorScenes';
import type { LottieDocument } from './LottieDocument';
import { writeLottie } from './writeLottie';

function write(...layers: readonly Layer[]): LottieDocument {
  return writeLottie({ ...emptyScene, compositions: [ball, stage], layers });
}

test('keys and curves stay as they are', () => {
  const [layer] = write(
    shape('rectangle', 0, 90, {
      cornerRadius: 0,
      tracks: {
        x: keys([0.5, 10, 'hold'], [1, 20, [0.1, 1.2, 0.3, 1]], [1.5, 30]),
        y: keys([0, 5], [2, 5]),
        width: keys([0, 100, 'ease-in'], [2, 200]),
      },
    }),
  ).layers;
  // Seconds become frames at 60 per second, so the key at 0.5 has `t` 30. A held key has `h` and
  // no tangents. The two equal keys of `y` shrink to a constant.
  expect(layer.ks.p).toEqual({
    s: true,
    x: {
      a: 1,
      k: [
        { t: 30, s: [10], e: [20], h: 1 },
        { t: 60, s: [20], e: [30], o: { x: [0.1], y: [1.2] }, i: { x: [0.3], y: [1] } },
        { t: 90, s: [30] },
      ],
    },
    y: { a: 0, k: 5 },
  });
  // A keyed width has no property of its own here: the path gets the keys, and `ease-in` becomes
  // the tangents 0.42, 0 and 1, 1.
  expect(layer.shapes?.[0]).toMatchObject({
    ks: { k: [{ t: 0, o: { x: [0.42], y: [0] }, i: { x: [1], y: [1] } }, { t: 120 }] },
  });
});

test('a composition is written once, with its background below, and only when a visible layer shows it', () => {
  const shown = { compositionId: 'stage', width: 240, height: 200 };
  const { assets, layers } = write(shape('rectangle', 0, 0, shown), shape('rectangle', 99, 0, { ...shown, scaleX: 2 }));
  // Two layers show the stage, yet it is written once. The ball follows because it is met inside
  // the stage.
  expect(assets.map(({ id }) => id)).toEqual(['comp:stage', 'comp:ball']);
  expect(assets[0].layers.at(-1)?.nm).toBe('Composition background');
  // Type 3 is a null layer and type 0 a composition. Parents are layer numbers counted from 1, so
  // the first instance hangs on a chain of two nulls and the second on one.
  expect(layers.map(({ ty, parent }) => [ty, parent])).toEqual([
    [3, undefined],
    [3, 1],
    [0, 2],
    [3, undefined],
    [0, 4],
  ]);
  expect(write(shape('rectangle', 0, 0, { ...shown, visible: false }))).toMatchObject({ assets: [], layers: [] });
});

test.each<[string, Partial<Layer>, string]>([
  [
    'an effect',
    { effects: [{ id: 'a', type: 'blur', enabled: true, params: { radius: 4 }, tracks: {} }] },
    'эти эффекты',
  ],
  ['a broken curve', { tracks: { x: keys([0, 1, [2, 0, 0, 0]], [1, 2]) } }, 'Некорректная кривая Безье.'],
  [
    'a gradient of too many repetitions',
    { fillGradient: radialGradient({ spread: 'repeat', coordinates: [0, 0, 0.1, 0, 0, 0] }) },
    '«Лист»: SVG repeat gradient requires more than 128 periods',
  ],
])('%s is refused', (_, fields, fault) => {
  // `toThrow` looks for the text anywhere in the message, so a case needs to give only a telling
  // part of it.
  expect(() => write(shape('ellipse', 0, 0, { name: 'Лист', ...fields }))).toThrow(fault);
});
