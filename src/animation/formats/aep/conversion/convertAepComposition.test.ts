import { expect, test } from 'vitest';
import type { AepKeyframe, AepLayerData, AepProperty } from '../project/AepProjectData';
import { aepComposition, aepLayer, aepProject, aepProperty } from '../testing/aepModel';
import { convertAepComposition } from './convertAepComposition';

const solid = (overrides: Partial<AepLayerData> = {}) => aepLayer({ type: 'solid', sourceId: 9, ...overrides });

function convert(...layers: AepLayerData[]) {
  const { project, issues } = convertAepComposition(aepProject(aepComposition(layers)), 1);
  const codes = issues.map(({ code }) => code).filter((code) => code !== 'composition-background');
  return { layers: project?.layers, codes };
}

const key = (time: number, value: number[], overrides: Partial<AepKeyframe> = {}): AepKeyframe => ({
  time,
  value,
  inInterpolation: 'linear',
  outInterpolation: 'linear',
  roving: false,
  inEase: [{ speed: 0, influence: 1 / 3 }],
  outEase: [{ speed: 0, influence: 1 / 3 }],
  ...overrides,
});

const transform = (...children: AepProperty[]) => [aepProperty('ADBE Transform Group', [], { children })];

test('a solid becomes a rectangle in its place, and the upper layer stays above', () => {
  const properties = transform(
    aepProperty('ADBE Anchor Point', [100, 50, 0]),
    aepProperty('ADBE Position', [256, 200, 0]),
    aepProperty('ADBE Scale', [50, 100, 100]),
  );
  const { layers, codes } = convert(solid({ id: 2, name: 'Upper' }), solid({ properties }));
  expect(codes).toEqual([]);
  expect(layers).toMatchObject([
    {
      kind: 'rectangle',
      width: 200,
      height: 100,
      fill: '#ff0000',
      x: 256,
      y: 200,
      anchorX: 0,
      anchorY: 0,
      scaleX: 0.5,
    },
    { name: 'Upper', x: 256, y: 256 },
  ]);
});

test('eased keys keep their curve, and hold keys hold', () => {
  const eased = { inInterpolation: 'bezier', outInterpolation: 'bezier' } as const;
  const keys = [key(0, [0], eased), key(1, [90], eased), key(2, [0], { outInterpolation: 'hold' })];
  const { layers } = convert(solid({ properties: transform(aepProperty('ADBE Rotate Z', [], { keys })) }));
  const [first, , last] = layers?.[0].tracks.rotation ?? [];
  expect(first).toMatchObject({ value: 0, easing: 'linear' });
  for (const [k, value] of [1 / 3, 0, 2 / 3, 1].entries()) expect(first.bezier?.[k]).toBeCloseTo(value);
  expect(last).toMatchObject({ time: 2, easing: 'hold' });
});

test('a position split by axis counts only where After Effects shows it', () => {
  const whole = aepProperty('ADBE Position', [10, 20, 0]);
  const axes = [aepProperty('ADBE Position_0', [70]), aepProperty('ADBE Position_1', [0])];
  const placed = (...properties: AepProperty[]) => convert(solid({ properties: transform(...properties) })).layers;
  expect(placed({ ...whole, hidden: true }, ...axes)).toMatchObject([{ x: 70, y: 0 }]);
  expect(placed(whole, ...axes.map((axis) => ({ ...axis, hidden: true })))).toMatchObject([{ x: 10, y: 20 }]);
});

test('layers that show the same composition share one', () => {
  const nested = aepComposition([solid()], { id: 2, name: 'Nested' });
  const instance = (id: number) => aepLayer({ id, type: 'composition', sourceId: 2, inPoint: 0.5 });
  const { project } = convertAepComposition(aepProject(aepComposition([instance(1), instance(2)]), nested), 1);
  expect(project?.compositions).toHaveLength(1);
  const [{ id }] = project?.compositions ?? [];
  const shown = { compositionId: id, sourceTime: { offset: 0.5, rate: 1, repeat: 'once' } };
  expect(project?.layers).toMatchObject([shown, shown]);
});

const expression = aepProperty('ADBE Opacity', [100], { expression: 'wiggle(5, 20)' });
const lateKey = aepProperty('ADBE Opacity', [], { keys: [key(3, [50])] });
const curvedKey = aepProperty('ADBE Position', [], { keys: [key(0, [0, 0], { spatialOut: [5, 0] })] });
const mask = aepProperty('ADBE Mask Parade', [], { children: [aepProperty('ADBE Mask Atom')] });
const unknownEffect = aepProperty('ADBE Effect Parade', [], { children: [aepProperty('ADBE Twirl')] });

test('what is wrong with a whole composition is said of none of its layers', () => {
  const nested = aepComposition([solid({ name: 'Innocent' })], { id: 2, name: 'Nested', width: 8000 });
  const main = aepComposition([aepLayer({ type: 'composition', sourceId: 2 })]);
  const { issues } = convertAepComposition(aepProject(main, nested), 1);
  const found = issues.find(({ code }) => code === 'composition-range');
  expect(found).toMatchObject({ compositionId: 2 });
  expect(found?.layerId).toBeUndefined();
});

test.each<[string, Partial<AepLayerData>]>([
  ['layer-mode', { parentId: 5 }],
  ['time-stretch', { stretch: 2 }],
  ['layer-timing', { outPoint: 2.5 }],
  ['layer-type', { type: 'text' }],
  ['solid-source', { sourceId: 4 }],
  ['composition-source', { type: 'composition', sourceId: 4 }],
  ['composition-cycle', { type: 'composition', sourceId: 1 }],
  ['expression', { properties: transform(expression) }],
  ['keyframe-range', { properties: transform(lateKey) }],
  ['spatial-keys', { properties: transform(curvedKey) }],
  ['layer-feature', { properties: [mask] }],
  ['effect-unsupported', { properties: [unknownEffect] }],
])('a layer that can’t come over exactly forbids the import: %s', (code, overrides) => {
  const { layers, codes } = convert(solid(overrides));
  expect(layers).toBeUndefined();
  expect(codes).toContain(code);
});

test('200 layers come over, 201 don’t', () => {
  const many = (length: number) => Array.from({ length }, (_, id) => solid({ id }));
  expect(convert(...many(200)).layers).toHaveLength(200);
  expect(convert(...many(201)).codes).toEqual(['layer-budget']);
});
