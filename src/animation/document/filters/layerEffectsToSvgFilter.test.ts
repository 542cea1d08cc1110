import { expect, test } from 'vitest';
import type { Vector } from '#basics';
import { createEffect } from '../effects/createEffect';
import { EffectCatalog } from '../effects/EffectCatalog';
import type { EffectParameterDefinition } from '../effects/EffectDefinition';
import type { LayerEffect } from '../project/AnimationProject';
import { filterLoads } from './filterLoads';
import { dependsOnPixel, layerEffectsToSvgFilter } from './layerEffectsToSvgFilter';

type Params = LayerEffect['params'];

const bounds = { minX: -50, minY: -40, maxX: 50, maxY: 40 };
const neutralLevels = effect('levels', { gamma: 1 });

test('effects nest in their order, and one that changes nothing takes no number', () => {
  const effects = [neutralLevels, effect('blur'), effect('linear-wipe'), effect('shadow')];
  const { defs, before, after } = layerEffectsToSvgFilter(effects, 0, 'a-😀', bounds);
  const id = 'vuxfx-61-2d-1f600';
  const definitions = [...defs.matchAll(/<(?:filter|mask) id="[^"]*"/g)].map(String);
  expect(definitions).toEqual([`<filter id="${id}-0"`, `<mask id="${id}-1"`, `<filter id="${id}-2"`]);
  const groups = [...before.matchAll(/<g [^>]*>/g)].map(String);
  expect(groups).toEqual([`<g filter="url(#${id}-2)">`, `<g mask="url(#${id}-1)">`, `<g filter="url(#${id}-0)">`]);
  expect(after).toBe('</g></g></g>');
});

test('the first twelve enabled effects are drawn, and those that change nothing count', () => {
  const blurs = Array.from({ length: 12 }, () => effect('blur'));
  const { after } = layerEffectsToSvgFilter(
    [{ ...effect('hue'), enabled: false }, neutralLevels, ...blurs],
    0,
    '',
    bounds,
  );
  expect(after).toBe('</g>'.repeat(11));
});

test.each<[type: string, params: Params]>([
  ['levels', { gamma: 1 }],
  ['exposure', { exposure: 0 }],
  ['channel-mixer', { redGreen: 0 }],
  ['color-balance', { midtonesRed: 0, midtonesBlue: 0 }],
  ['grain', { amount: 0 }],
  ['outline', { width: 0 }],
  ['chromatic', { amount: 0 }],
  ['light-sweep', { progress: -100 }],
  ['light-sweep', { progress: 200 }],
  ['inner-shadow', { radius: 0, x: 0, y: 0 }],
  ['light-glow', { threshold: 100 }],
  ['directional-smear', { length: 0 }],
])('%s %o leaves the layer bare', (...values) => {
  expect(layerEffectsToSvgFilter([effect(...values)], 0, '', bounds)).toEqual({ defs: '', before: '', after: '' });
});

test.each<[text: string, effects: readonly LayerEffect[], margin: number]>([
  ['reaches add up', [effect('blur'), effect('shadow', { radius: 4, y: -3 })], 64],
  ['the largest working room counts', [effect('inner-shadow'), effect('unsharp-mask')], 34],
  ['a smear to the side', [effect('directional-smear')], 4 + 21],
  ['a smear to the left', [effect('directional-smear', { angle: 180 })], 4 + 21],
  ['a short smear', [effect('directional-smear', { length: 1 })], 4 + 1],
  ['a long smear', [effect('directional-smear', { length: 128 })], 4 + 111],
])('the room around a layer: %s', (_, effects, margin) => {
  expect(regionOf(effects, bounds)).toEqual([-50 - margin, -40 - margin, 100 + 2 * margin, 80 + 2 * margin]);
});

test('a smear is as quick as a blur, and its turned filter holds the layer', () => {
  const upwards = [effect('directional-smear', { angle: -90 })];
  const times = [upwards, [effect('blur')]].map((effects) =>
    filterLoads(layerEffectsToSvgFilter(effects, 0, '', bounds).defs).map(({ time }) => time),
  );
  expect(times[0]).toEqual(times[1]);
  expect(regionOf(upwards, bounds)).toEqual([-65, -75, 130, 150]);
});

test('a layer that is only moved keeps smooth edges, since no filter draws it', () => {
  const { defs, before } = layerEffectsToSvgFilter([effect('offset', { x: 3, y: -4 })], 0, '', bounds);
  expect([defs, before]).toEqual(['', '<g transform="translate(3 -4)">']);
});

test('a layer without width or without points has a region, and a pointed stroke widens it', () => {
  const blur = [effect('blur', { radius: 0 })];
  expect(regionOf(blur, { minX: 5, minY: 0, maxX: 5, maxY: 20 })).toEqual([1, -4, 9, 28]);
  const nowhere = { minX: Infinity, minY: Infinity, maxX: -Infinity, maxY: -Infinity };
  expect(regionOf(blur, nowhere)).toEqual([0, 0, 9, 9]);
  expect(regionOf(blur, bounds, 10)).toEqual([-64, -54, 128, 108]);
});

test.each<[type: string, params: Params, markup: string]>([
  ['posterize', { levels: 4 }, 'tableValues="0 0.33333 0.66667 1"'],
  ['threshold', { level: 50 }, `tableValues="${'0 '.repeat(50)}${'1 '.repeat(51).trim()}"`],
  ['invert', { amount: 50 }, 'tableValues="0.5 0.5"'],
  ['contrast', { amount: 100 }, 'slope="1" intercept="0"'],
  [
    'saturation',
    { amount: 200 },
    'values="1.787 -0.715 -0.072 0 0 -0.213 1.285 -0.072 0 0 -0.213 -0.715 1.928 0 0 0 0 0 1 0"',
  ],
  ['grain', { seed: 2.5 }, 'seed="3"'],
  ['light-sweep', { progress: 0 }, '<feFlood x="-62" y="-64" width="24" height="128"'],
  ['light-sweep', { progress: 100 }, '<feFlood x="38" y="-64" width="24" height="128"'],
  ['light-sweep', { progress: -50 }, '<feFlood x="-131.44" y="-64" width="24" height="128"'],
  ['levels', { inputBlack: 100, inputWhite: 100 }, 'slope="255" intercept="-100"'],
  ['exposure', { exposure: -1 }, 'linearRGB"><feFuncR type="linear" slope="0.5" intercept="0"/>'],
  ['light-glow', { threshold: 0 }, 'slope="1" intercept="0"'],
])('%s %o is written as %s', (type, params, markup) => {
  expect(layerEffectsToSvgFilter([effect(type, params)], 0, '', bounds).defs).toContain(markup);
});

test('a colour balance of the midtones leaves black and white alone', () => {
  const { defs } = layerEffectsToSvgFilter([effect('color-balance')], 0, '', bounds);
  const red = defs.match(/<feFuncR type="table" tableValues="([^"]*)"/)?.[1].split(' ') ?? [];
  expect([red.length, red[0], red[128], red[256]]).toEqual([257, '0.5', '0.56', '0.5']);
});

test('a damaged colour never reaches the markup', () => {
  const color = '#ffffff"/><script>';
  const effects = [effect('shadow', { color }), effect('light-glow', { color, blend: 100 })];
  const { defs } = layerEffectsToSvgFilter(effects, 0, '', bounds);
  expect(defs).toContain('flood-color="#000000"');
  expect(defs).toContain('slope="0" intercept="0.39215686"');
  expect(defs).not.toContain('script');
});

function effect(type: string, params: Params = {}): LayerEffect {
  const created = createEffect(type);
  return { ...created, params: { ...created.params, ...params } };
}

/** The x, y, width and height of the first filter. */
function regionOf(effects: readonly LayerEffect[], box: typeof bounds, margin = 0): number[] {
  const { defs } = layerEffectsToSvgFilter(effects, 0, '', box, { margin });
  return (
    defs
      .match(/x="(.*?)" y="(.*?)" width="(.*?)" height="(.*?)"/)
      ?.slice(1)
      .map(Number) ?? []
  );
}

test.each(EffectCatalog.map(({ type, parameters }) => [type, parameters] as const))(
  'every parameter of %s changes its picture',
  (type, parameters) => {
    const drawn = (params: LayerEffect['params']) =>
      JSON.stringify(layerEffectsToSvgFilter([{ ...createEffect(type), params }], 0, 'a', bounds));
    /** Its value so far through its range, or one of two colours. */
    const valueAt = (parameter: EffectParameterDefinition, part: number) =>
      parameter.kind === 'number'
        ? parameter.min + (parameter.max - parameter.min) * part
        : `#${part > 0.5 ? 'ff8000' : '0080ff'}`;
    // Some do nothing while another one is 0.
    const looks = [
      createEffect(type).params,
      ...[0.4, 0.8].map((part) => Object.fromEntries(parameters.map((one) => [one.key, valueAt(one, part)]))),
    ];
    const idle = parameters.filter((parameter) =>
      looks.every((params) => {
        const at = (part: number) => drawn({ ...params, [parameter.key]: valueAt(parameter, part) });
        return new Set([0.11, 0.37, 0.66, 0.93].map(at)).size === 1;
      }),
    );
    expect(idle.map(({ key }) => key)).toEqual([]);
  },
);

test('effects that are drawn otherwise in small pictures say so', () => {
  const drawn = (type: string, pixel: Vector) => layerEffectsToSvgFilter([effect(type)], 0, '', bounds, { pixel }).defs;
  const depend = EffectCatalog.map(({ type }) => type).filter(
    (type) => drawn(type, [1, 1]) !== drawn(type, [0.2, 0.3]),
  );
  expect(depend).toContain('mosaic');
  expect(depend.filter((type) => !dependsOnPixel(effect(type)))).toEqual([]);
});

test.each(EffectCatalog.map(({ type }) => type))('the steps of %s draw with results that are there', (type) => {
  const { defs } = layerEffectsToSvgFilter([effect(type)], 0, '', bounds);
  for (const filter of defs.split('<filter')) {
    const there = new Set(['SourceGraphic', 'SourceAlpha']);
    for (const [, use, name] of filter.matchAll(/ (in2?|result)="([^"]*)"/g)) {
      if (use === 'result') there.add(name);
      else expect(there).toContain(name);
    }
  }
});
