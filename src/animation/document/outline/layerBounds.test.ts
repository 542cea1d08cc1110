/*
 * Checks the boxes that layers take up in the composition around them, with expected sides worked
 * out by hand. Cases lay small changes over a shared ellipse, or over a square inside an instance,
 * and all boxes go through one rounding comparison. Posed layers are measured directly with sharp
 * corners. Stored layers are measured at a time, where instances lead into their compositions and
 * a lookup may answer for the layers within. The test of remembered boxes depends on its order:
 * later calls must reuse the composition object that the first one measured.
 */
import { expect, test } from 'vitest';
import type { Box } from '#basics';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { type KnownBounds, layerBounds, layerBoundsAt, sharpBounds } from './layerBounds';
import { layerPointToParent } from './layerPointToParent';

const project: AnimationProject = { ...createProject(), width: 500, height: 400, duration: 4 };

type Sides = [minX: number, minY: number, maxX: number, maxY: number];

function expectBox(box: Box | null, sides: Sides | null): void {
  // Null passes through as it is. Rounding to six decimals hides the noise of turning by sine and
  // cosine, and adding 0 makes -0 into 0, which `toEqual` tells apart.
  expect(box && [box.minX, box.minY, box.maxX, box.maxY].map((side) => Math.round(side * 1e6) / 1e6 + 0)).toEqual(
    sides,
  );
}

/**
 * The stroke width has no effect until a case also sets a stroke: then each side moves out by 5,
 * half of 10.
 */
const ellipse = createLayer('ellipse', project, {
  x: 0,
  y: 0,
  width: 100,
  height: 50,
  stroke: 'none',
  strokeWidth: 10,
});

/** A bow from (0, 0) to (60, 0) that rises to three quarters of its handles. */
const bow: Partial<Layer> = {
  kind: 'path',
  width: 60,
  points: [
    { x: 0, y: 0, outY: -40 },
    { x: 60, y: 0, inY: -40 },
  ],
};

// The turned stroke is scaled before it is turned: 2 × (50 + 5) = 110 ends up along y, and the
// unscaled 25 + 5 = 30 along x.
test.each<[string, Partial<Layer>, Sides]>([
  ['an ellipse', {}, [-50, -25, 50, 25]],
  ['a stroke', { stroke: '#000' }, [-55, -30, 55, 30]],
  ['a turned stroke, scaled', { stroke: '#000', rotation: 90, scaleX: 2 }, [-30, -110, 30, 110]],
  ['a place and an anchor', { x: 7, y: 8, anchorX: 50, scaleX: -1 }, [7, -17, 107, 33]],
  ['a curve, not its control points', bow, [0, -30, 60, 0]],
  ['a turned curve', { ...bow, rotation: 180 }, [-60, 0, 0, 30]],
  ['an instance, which has no stroke', { compositionId: 'a', stroke: '#000' }, [-50, -25, 50, 25]],
])('the bounds hold %s', (_, fields, sides) => expectBox(layerBounds({ ...ellipse, ...fields }), sides));

test('the anchor lands on the position, and turning goes clockwise', () => {
  const layer = { ...ellipse, x: 30, y: 40, anchorX: 5, anchorY: 6, rotation: 90 };
  expect(layerPointToParent(layer, [5, 6])).toEqual([30, 40]);
  // This point is 10 to the right of the anchor, so a quarter turn puts it 10 below, as y grows
  // downwards.
  const [x, y] = layerPointToParent(layer, [15, 6]);
  expect([x, y].map(Math.round)).toEqual([30, 50]);
});

/** An instance at (100, 100) and half its size, of a composition that holds the layer. */
function boundsOfInstance(
  inner: Partial<Layer>,
  fields: Partial<Layer> = {},
  frame: Partial<Composition> = {},
  known?: KnownBounds,
): Box | null {
  // The square covers 40 to 60 both ways. At half size around (100, 100), x = 40 becomes 40 / 2 -
  // 125 + 100 = -5, and y = 40 becomes 40 / 2 - 100 + 100 = 20.
  const layers = [createLayer('rectangle', project, { x: 50, y: 50, width: 20, height: 20, ...inner })];
  const composition = { ...createComposition(project, 'a'), background: 'transparent', layers, ...frame };
  const instance = createCompositionInstanceLayer(project, composition);
  const placed = { ...instance, x: 100, y: 100, width: 250, height: 200, ...fields };
  return layerBoundsAt(placed, 1, { ...project, compositions: [composition] }, [], known);
}

// The lookups in the last cases are asked about the square, never about the instance. A box from
// them is in the composition's pixels, so 0 to 10 still gets halved and moved.
test.each<[string, Sides | null, ...Parameters<typeof boundsOfInstance>]>([
  ['fills what its layers show', [-5, 20, 5, 30], {}],
  ['ends at the frame of its composition', [-25, 20, -20, 30], { x: 0 }],
  ['shows nothing of what lies outside', null, { x: -50 }],
  ['is filled by a background', [-25, 0, 225, 200], {}, {}, { background: '#fff' }],
  ['shows nothing while its layers are hidden', null, { visible: false }],
  ['shows nothing while they are transparent', null, { opacity: 0 }],
  ['shows nothing before their time', null, { inPoint: 2 }],
  ['shows nothing after its composition has ended', null, {}, {}, { duration: 0.5 }],
  [
    'is cut by its clip',
    [90, 90, 110, 110],
    {},
    { clipToRoundedBounds: true, width: 20, height: 20, tracks: {} },
    { background: '#fff' },
  ],
  ['knows better what a layer paints', [-25, 0, -20, 5], {}, {}, {}, () => ({ minX: 0, minY: 0, maxX: 10, maxY: 10 })],
  ['knows of no paint', null, {}, {}, {}, () => null],
  ['works out what is not known', [-5, 20, 5, 30], {}, {}, {}, () => undefined],
])('an instance %s', (_, sides, ...instance) => expectBox(boundsOfInstance(...instance), sides));

test('the box of a group that was measured before follows its time, and groups within it that have changed', () => {
  const moving = { id: 'k', value: 50, easing: 'linear' } as const;
  const tracks = { x: [0, 1].map((time) => ({ ...moving, time, value: 50 + 100 * time })) };
  const square = createLayer('rectangle', project, { x: 50, y: 50, width: 20, height: 20, tracks });
  const group = (name: string, layers: readonly Layer[]) => ({
    ...createComposition(project, name),
    background: 'transparent',
    layers,
  });
  const inner = group('inner', []);
  const outer = group('outer', [square, createCompositionInstanceLayer(project, inner)]);
  const instance = createCompositionInstanceLayer(project, outer);
  // `outer` stays the same object while `inner` is replaced, and passing `sharpBounds` itself is
  // what turns on the remembering.
  const boxWith = (layers: readonly Layer[], time: number) =>
    layerBoundsAt(instance, time, { ...project, compositions: [{ ...inner, layers }, outer] }, [], sharpBounds);
  expectBox(boxWith([], 0), [40, 40, 60, 60]);
  expectBox(boxWith([], 1), [140, 40, 160, 60]);
  // Time 0 is remembered for `outer` by now, yet the nested square at 240 to 260 must still extend
  // the box.
  expectBox(boxWith([{ ...square, y: 250 }], 0), [40, 40, 60, 260]);
});

test('round corners count at a time', () => {
  const diamond = createLayer('polygon', project, { x: 0, y: 0, width: 100, height: 100, sides: 4, cornerRadius: 20 });
  // In a right angle the arc's centre lies 20 × √2 from the corner and the arc comes back by 20,
  // so the tip is at about 41.7.
  const tip = 50 - 20 * (Math.SQRT2 - 1);
  expect(layerBoundsAt(diamond, 0, project)?.maxX).toBeCloseTo(tip, 1);
  expect(layerBounds(diamond).maxX).toBe(50);
});

test('compositions that are missing or hold themselves are refused', () => {
  const message = 'Некорректная вложенность композиции.';
  expect(() => boundsOfInstance({}, { compositionId: 'missing' })).toThrow(message);
  // The outer instance is let in with an empty chain; the layer inside then meets its own
  // composition's id there.
  expect(() => boundsOfInstance({ compositionId: 'itself' }, { compositionId: 'itself' }, { id: 'itself' })).toThrow(
    message,
  );
});
