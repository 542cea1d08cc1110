/*
 * Converts small models of After Effects projects and compares the resulting layers and issue
 * codes. The helpers run the conversion for the composition with id 1 and return undefined layers
 * when the import is refused. The first tests cover placing, keys, timing and shared compositions;
 * the later ones cover what forbids an import, and the limit on layers.
 */
import { expect, test } from 'vitest';
import type { AepKeyframe, AepLayerData, AepProjectData, AepProperty } from '../project/AepProjectData';
import { aepComposition, aepLayer, aepProject, aepProperty, aepShape } from '../testing/aepModel';
import { convertAepComposition } from './convertAepComposition';

const solid = (overrides: Partial<AepLayerData> = {}) => aepLayer({ type: 'solid', sourceId: 9, ...overrides });

function convert(...layers: AepLayerData[]) {
  return convertProject(aepProject(aepComposition(layers)));
}

function convertProject(source: AepProjectData) {
  const { project, issues } = convertAepComposition(source, 1);
  // Each converted composition gets the background note, so it is dropped here to let a plain
  // conversion be expected to give no codes.
  const codes = issues.map(({ code }) => code).filter((code) => code !== 'composition-background');
  return { project, layers: project?.layers, codes };
}

/**
 * A linear key by default. Speed 0 with an influence of one third only matters on a side that a
 * test turns to bezier.
 */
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

// After Effects lists the upper layer first, the studio last. The anchor of 100, 50 is the middle
// of the 200 by 100 solid, so adding the origin of -100, -50 gives 0, 0. The upper layer has no
// position and falls back to the middle of the composition, 256, 256.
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
  // Speed 0 makes both handles flat: the first reaches a third of the time at value 0, the second
  // starts a third before the end at value 1.
  for (const [k, value] of [1 / 3, 0, 2 / 3, 1].entries()) expect(first.bezier?.[k]).toBeCloseTo(value);
  expect(last).toMatchObject({ time: 2, easing: 'hold' });
});

test('where a way is eased on one side only, the plain side has a short handle along the straight line', () => {
  const keys = [key(0, [0]), key(1, [90], { inInterpolation: 'bezier' }), key(2, [0], { outInterpolation: 'bezier' })];
  const { layers } = convert(solid({ properties: transform(aepProperty('ADBE Rotate Z', [], { keys })) }));
  // The first way leaves plainly, so its handle lies at 1/6, 1/6 on the straight line, and arrives
  // eased, a third before the end. The second way is linear at both of its ends, as the bezier
  // side of the last key leads nowhere, so neither of these keys has a curve.
  expect(layers?.[0].tracks.rotation?.map(({ bezier }) => bezier)).toEqual([
    [1 / 6, 1 / 6, 1 - 1 / 3, 1],
    undefined,
    undefined,
  ]);
});

// The composition lasts 2 seconds. At 0 the way from 0 to 100 is half done, which gives 50; at 2 a
// third of the way from 100 to 40 is done, which gives 80. New keys with these values replace the
// ones outside.
test('a layer that reaches over the ends of its composition is cut there, with its keys and with what it shows', () => {
  const keys = [key(-1, [0]), key(1, [100]), key(4, [40])];
  const wide = {
    startTime: -1,
    inPoint: -0.5,
    outPoint: 5,
    properties: transform(aepProperty('ADBE Opacity', [], { keys })),
  };
  const nested = aepComposition([solid()], { id: 2, duration: 6 });
  const main = aepComposition([solid(wide), aepLayer({ id: 2, type: 'composition', sourceId: 2, ...wide })]);
  const { layers, codes } = convertProject(aepProject(main, nested));
  expect(codes).toEqual([]);
  const cut = {
    inPoint: 0,
    outPoint: 2,
    tracks: { opacity: [{ time: 0, value: 50 }, { time: 1 }, { time: 2, value: 80 }] },
  };
  // The nested composition began at -1, so at the cut start of 0 it already stands at its second
  // 1.
  expect(layers).toMatchObject([{ ...cut, sourceTime: { offset: 1 } }, cut]);
});

// Both text layers are cut to nothing, 2 to 2 and 0 to 0. They are dropped before their type is
// looked at, which would otherwise be an issue that forbids the import.
test('a layer beyond the ends is left out, whatever it holds, and several shapes may begin at any time', () => {
  const rectangle = aepShape('rectangle');
  const shapes = [aepShape('group', {}, { children: [rectangle, aepShape('fill')] }), rectangle, aepShape('fill')];
  const { layers, codes } = convert(
    aepLayer({ id: 1, type: 'text', inPoint: 2, outPoint: 4 }),
    aepLayer({ id: 2, type: 'text', inPoint: -3, outPoint: 0 }),
    aepLayer({ id: 3, shapes, inPoint: 0.5 }),
  );
  expect(codes).toEqual(['layer-timing', 'layer-timing']);
  expect(layers).toMatchObject([{ inPoint: 0.5, compositionId: expect.any(String) }]);
});

test.each([
  [29.97, 30],
  [23.976, 24],
  [59.94, 60],
])('%d frames a second become %d, and everything keeps its seconds', (fps, whole) => {
  const { project, codes } = convertProject(aepProject(aepComposition([solid({ inPoint: 1 / fps })], { fps })));
  expect(codes).toEqual(['frame-rate']);
  // Times are kept in seconds and not moved to the new frame grid, so a start at 1/29.97 stays
  // there at 30 frames a second.
  expect(project).toMatchObject({ fps: whole, duration: 2, layers: [{ inPoint: 1 / fps }] });
});

test('a straight way comes over, though After Effects gives it tangents', () => {
  // The tangents 2, 4 and -2, -4 lie along the line from 0, 0 to 12, 24, so the path has no bend.
  // The last key's outgoing 9, 0 does point elsewhere, but no way follows it.
  const keys = [key(0, [0, 0], { spatialOut: [2, 4] }), key(1, [12, 24], { spatialIn: [-2, -4], spatialOut: [9, 0] })];
  const { layers } = convert(solid({ properties: transform(aepProperty('ADBE Position', [], { keys })) }));
  expect(layers).toMatchObject([{ tracks: { x: [{ value: 0 }, { value: 12 }], y: [{ value: 0 }, { value: 24 }] } }]);
});

test('a position split by axis counts only where After Effects shows it', () => {
  const whole = aepProperty('ADBE Position', [10, 20, 0]);
  const axes = [aepProperty('ADBE Position_0', [70]), aepProperty('ADBE Position_1', [0])];
  const placed = (...properties: AepProperty[]) => convert(solid({ properties: transform(...properties) })).layers;
  // One visible axis is enough once the whole position is hidden, and then y is the 0 of its own
  // axis and not the 20.
  expect(placed({ ...whole, hidden: true }, ...axes)).toMatchObject([{ x: 70, y: 0 }]);
  expect(placed(whole, ...axes.map((axis) => ({ ...axis, hidden: true })))).toMatchObject([{ x: 10, y: 20 }]);
});

test('layers that show the same composition share one', () => {
  const nested = aepComposition([solid()], { id: 2, name: 'Nested' });
  const instance = (id: number) => aepLayer({ id, type: 'composition', sourceId: 2, inPoint: 0.5 });
  const { project } = convertAepComposition(aepProject(aepComposition([instance(1), instance(2)]), nested), 1);
  expect(project?.compositions).toHaveLength(1);
  const [{ id }] = project?.compositions ?? [];
  // The offset is the layer's start in the composition, 0.5, less the time at which its source
  // begins.
  const shown = { compositionId: id, sourceTime: { offset: 0.5, rate: 1, repeat: 'once' } };
  expect(project?.layers).toMatchObject([shown, shown]);
});

const expression = aepProperty('ADBE Opacity', [100], { expression: 'wiggle(5, 20)' });
/**
 * The tangent 5, 1 leaves the straight line to 30, 0, so separate x and y tracks could not follow
 * the path.
 */
const curve = aepProperty('ADBE Position', [], { keys: [key(0, [0, 0], { spatialOut: [5, 1] }), key(1, [30, 0])] });
const mask = aepProperty('ADBE Mask Parade', [], { children: [aepProperty('ADBE Mask Atom')] });
const unknownEffect = aepProperty('ADBE Effect Parade', [], { children: [aepProperty('ADBE Twirl')] });

test('what is wrong with a whole composition is said of none of its layers', () => {
  // The width of 8000 is outside the studio's range. The issue must name composition 2 and carry
  // no layer, though a layer of the main composition led there.
  const nested = aepComposition([solid({ name: 'Innocent' })], { id: 2, name: 'Nested', width: 8000 });
  const main = aepComposition([aepLayer({ type: 'composition', sourceId: 2 })]);
  const { issues } = convertAepComposition(aepProject(main, nested), 1);
  const found = issues.find(({ code }) => code === 'composition-range');
  expect(found).toMatchObject({ compositionId: 2 });
  expect(found?.layerId).toBeUndefined();
});

// Each row changes one thing on an otherwise convertible solid. Source 4 stands for one that can't
// be found, and source 1 is the composition that holds the layer, which closes a circle.
test.each<[string, Partial<AepLayerData>]>([
  ['layer-mode', { parentId: 5 }],
  ['time-stretch', { stretch: 2 }],
  ['layer-type', { type: 'text' }],
  ['solid-source', { sourceId: 4 }],
  ['composition-source', { type: 'composition', sourceId: 4 }],
  ['composition-cycle', { type: 'composition', sourceId: 1 }],
  ['expression', { properties: transform(expression) }],
  ['spatial-keys', { properties: transform(curve) }],
  ['layer-feature', { properties: [mask] }],
  ['effect-unsupported', { properties: [unknownEffect] }],
])('a layer that can’t come over exactly forbids the import: %s', (code, overrides) => {
  const { layers, codes } = convert(solid(overrides));
  // The project is null as soon as one error is noted, hence no layers at all.
  expect(layers).toBeUndefined();
  expect(codes).toContain(code);
});

test('200 layers come over, 201 don’t', () => {
  const many = (length: number) => Array.from({ length }, (_, id) => solid({ id }));
  expect(convert(...many(200)).layers).toHaveLength(200);
  // The count is checked before the first layer is converted, so the code appears alone.
  expect(convert(...many(201)).codes).toEqual(['layer-budget']);
});
