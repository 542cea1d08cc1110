/*
 * Checks the conversion of effects through its entry point, with sources built from plain tables
 * of values. The helper turns parameter numbers into full names, runs the conversion and collects
 * its notices. The cases cover converted values, keyed values, the notices given and the messages
 * of refused effects.
 */
import { expect, test } from 'vitest';
import type { AepEffectNotice } from './AepEffectSource';
import { convertAfterEffectsEffect, supportedAfterEffectsEffects } from './convertAfterEffectsEffect';

/**
 * Four components with an alpha of 1, since the reader refuses a colour that isn't opaque.
 */
const red = [1, 0, 0, 1];
const blue = [0, 0, 1, 1];

/** `values` by the numbers of the parameters. */
function convert(matchName: string, values: Record<number, number[]>, animated?: number) {
  const notices: AepEffectNotice[] = [];
  // Parameter 2 of 'ADBE Tint' becomes 'ADBE Tint-0002', padded as the reader looks it up. None
  // has a definition, so one that a converter leaves unread fails the conversion instead of
  // passing as unchanged.
  const parameters = new Map(
    Object.entries(values).map(([number, value]) => [
      `${matchName}-${number.padStart(4, '0')}`,
      {
        value,
        animated: Number(number) === animated,
        // Every parameter offers a key, but only the one numbered `animated` is marked as keyed.
        keys: (component: number) => [{ id: 'key', time: 0, value: value[component], easing: 'linear' as const }],
      },
    ]),
  );
  const source = {
    matchName,
    enabled: true,
    parameters,
    layerSize: { width: 200, height: 100 },
    middle: [100, 50] as [number, number],
  };
  // The composition lasts 2 seconds, and the single key at 0 lies within it.
  const effects = convertAfterEffectsEffect(source, 2, (code) => notices.push(code));
  return { effects, notices };
}

// Each row holds the match name, the parameters that are set, and the effects expected in order.
// The numbers can be traced: a blur of 10 times 0.3 is 3, a black level of 0.2 times 255 is 51,
// and a glow threshold of 153 out of 255 is 60 percent. In the four-colour gradient, 50 on a layer
// 200 wide is 25 percent.
test.each<[string, Record<number, number[]>, [type: string, params: object][]]>([
  ['ADBE Gaussian Blur 2', { 1: [10] }, [['blur', { radius: 3 }]]],
  ['ADBE Gaussian Blur', { 1: [10], 2: [2] }, [['directional-blur', { horizontal: 3, vertical: 0 }]]],
  ['ADBE Box Blur2', { 1: [10], 2: [2] }, [['box-blur', { radius: 5, iterations: 2 }]]],
  ['ADBE Mosaic', { 1: [10] }, [['mosaic', { size: 51 }]]],
  ['ADBE Mosaic', { 1: [2] }, [['mosaic', { size: 64 }]]],
  ['ADBE Easy Levels2', {}, [['levels', { inputBlack: 0, inputWhite: 255, gamma: 1, outputWhite: 255 }]]],
  ['ADBE Easy Levels2', { 3: [0.2], 6: [0.4] }, [['levels', { inputBlack: 51, outputBlack: 102 }]]],
  [
    'ADBE HUE SATURATION',
    { 4: [30], 5: [20], 6: [5] },
    [['hue-saturation', { hue: 30, saturation: 20, lightness: 5 }]],
  ],
  ['ADBE Fill', { 2: red, 5: [1], 6: [0], 7: [0] }, [['tint', { color: '#ff0000' }]]],
  ['ADBE Glo2', { 1: [2], 2: [153], 3: [10], 4: [2] }, [['light-glow', { threshold: 60, radius: 5, intensity: 200 }]]],
  [
    'ADBE Radial Wipe',
    { 1: [40], 2: [9], 3: [100, 50], 4: [2] },
    [['radial-wipe', { progress: 40, startAngle: 9, reverse: 1 }]],
  ],
  ['CC Light Sweep', { 4: [50], 5: [25], 6: [70], 8: red }, [['light-sweep', { width: 50, intensity: 25 }]]],
  ['ADBE Offset', { 1: [110, 50] }, [['offset', { x: 10, y: 0 }]]],
  ['ADBE Tint', { 1: red, 2: blue, 3: [100] }, [['duotone', { dark: '#ff0000', light: '#0000ff' }]]],
  ['ADBE Tint', { 1: red, 2: blue, 3: [50] }, [['tritone', { mid: '#800080', amount: 50 }]]],
  ['ADBE Minimax', { 1: [2], 2: [4] }, [['minimax', { mode: 1, radius: 4 }]]],
  [
    'ADBE Brightness & Contrast 2',
    { 1: [5], 2: [7] },
    [
      ['brightness', { amount: 5 }],
      ['contrast', { amount: 107 }],
    ],
  ],
  [
    'ADBE 4ColorGradient',
    { 1: [50, 50], 2: red, 4: red, 6: red, 8: blue, 13: [70] },
    [['four-color-gradient', { x1: 25, y1: 50, c1: '#ff0000', c4: '#0000ff', amount: 70 }]],
  ],
])('%s with %j', (matchName, values, expected) => {
  const { effects } = convert(matchName, values);
  // Params are matched in part, so a row lists only those it is about, while the number and order
  // of the effects must agree exactly.
  expect(effects.map(({ type, params }) => [type, params])).toEqual(
    expected.map(([type, params]) => [type, expect.objectContaining(params)]),
  );
});

test('one keyed distance moves a shadow on both axes', () => {
  // A direction of 180 with a distance of 10 points straight down, so x is 0 and y is 10. The sine
  // of a half turn isn't exactly zero in floating point, hence `closeTo`. Only the distance is
  // keyed, yet both axes must get a track.
  const shadow = { 1: red, 2: [255], 3: [180], 4: [10], 5: [8] };
  const [{ params, tracks }] = convert('ADBE Drop Shadow', shadow, 4).effects;
  expect(params).toMatchObject({ x: expect.closeTo(0), y: 10, radius: 2, opacity: 100 });
  expect(tracks).toMatchObject({ x: [{ value: expect.closeTo(0) }], y: [{ value: 10 }] });
});

test('every supported effect has a counterpart in the catalogue', () => {
  // Adding or removing a supported effect means changing this count.
  expect(supportedAfterEffectsEffects.size).toBe(50);
  // Gives a value to parameters that may have no fallback. A conversion may still fail for other
  // reasons: only messages about an unknown effect, or an unknown or missing parameter, break the
  // test.
  const required = { 1: [1], 2: [1], 3: [1], 4: [1], 5: [1], 6: [1], 8: [1] };
  for (const matchName of supportedAfterEffectsEffects)
    expect(() => convert(matchName, required)).not.toThrow(/Неизвестный эффект|Неизвестный или пропущенный/);
});

test('what comes over only nearly is said', () => {
  // The converter's own notice comes before the closing one. For the echo the closing notice
  // replaces the general approximation, so there is just one.
  expect(convert('ADBE Gaussian Blur', { 1: [10], 3: [1] }).notices).toEqual(['effect-edge', 'effect-approximation']);
  expect(convert('ADBE Echo', {}).notices).toEqual(['effect-echo']);
});

// The rows cover a required parameter that is absent, one nobody reads, a setting outside its
// allowed values, keys on an ignored parameter, a translucent colour, a wipe centre away from the
// layer's middle, and an effect in neither table.
test.each<[string, Record<number, number[]>, number | undefined, string]>([
  ['ADBE Sharpen', {}, undefined, 'ADBE Sharpen · Не удалось прочитать параметр ADBE Sharpen-0001'],
  ['ADBE Sharpen', { 1: [5], 2: [0] }, undefined, 'Неподдерживаемый параметр ADBE Sharpen-0002'],
  ['ADBE Solid Composite', { 1: [50], 2: red }, undefined, 'Неподдерживаемая настройка или анимация'],
  ['ADBE Noise', { 2: [1] }, 2, 'Неподдерживаемая анимация параметра ADBE Noise-0002'],
  ['ADBE Photo Filter', { 2: [1, 0, 0, 0.5] }, undefined, 'Нужен статичный непрозрачный цвет'],
  ['ADBE Radial Wipe', { 3: [20, 50] }, undefined, 'Неподдерживаемая настройка или анимация ADBE Radial Wipe-0003'],
  ['ADBE Twirl', {}, undefined, 'ADBE Twirl · Нет соответствия в каталоге Vux.'],
])('%s with %j is refused rather than changed', (matchName, values, animated, message) => {
  // A string given to `toThrow` matches any part of the message, so rows may leave out the match
  // name put in front.
  expect(() => convert(matchName, values, animated)).toThrow(message);
});
