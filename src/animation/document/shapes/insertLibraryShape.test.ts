/*
 * Checks `insertLibraryShape` against the whole library for size and centring, then against single
 * shapes for paint, numbering and refusal. The tests can share one project, as inserting returns a
 * layer and leaves the project alone.
 */
import { expect, test } from 'vitest';
import { layerBounds } from '../outline/layerBounds';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { insertLibraryShape } from './insertLibraryShape';
import { shapeGenerators } from './shapeLibrary';

const project = createProject();

test('every shape has an id of its own', () => {
  expect(new Set(shapeGenerators.map(({ id }) => id)).size).toBe(shapeGenerators.length);
});

test('every outline is drawn around its place, 160 pixels long', () => {
  for (const shape of shapeGenerators) {
    // Shapes of a kind have no points in the library to measure.
    if (!('points' in shape)) continue;
    const { id } = shape;
    const layer = insertLibraryShape(id, project);
    // At the origin and without a stroke, the box shows the outline alone.
    const { minX, minY, maxX, maxY } = layerBounds({ ...layer, x: 0, y: 0, strokeWidth: 0 });
    expect(Math.max(maxX - minX, maxY - minY), id).toBeCloseTo(160);
    // A round shape has its circle's centre at 0, so its box may lie off it.
    if (shape.isRound) continue;
    expect(minX + maxX, id).toBeCloseTo(0);
    expect(minY + maxY, id).toBeCloseTo(0);
  }
});

test.each([
  ['arc', 1],
  ['pentagon', 1],
  ['heptagon', 1],
  ['flower-five', 8],
])('a %s turns without staggering', (id, pointsToRay) => {
  const { points = [] } = insertLibraryShape(id, project);
  // The flower has 8 points to a petal, so each eighth is a tip. Centred on its box, its tips
  // would differ in radius.
  const [first, ...others] = points.filter((_, k) => k % pointsToRay === 0).map(({ x, y }) => Math.hypot(x, y));
  for (const radius of others) expect(radius).toBeCloseTo(first);
});

// Height is the span of the vertices: 72 × 1.6 = 115.2 for the heart, whose curves reach higher.
// Lines get a stroke of 160 / 16 = 10.
test.each<[string, Partial<Layer>]>([
  ['rectangle', { kind: 'rectangle', width: 160, height: 160, cornerRadius: 24, sides: 6 }],
  ['star', { kind: 'star', width: 160, height: 160, cornerRadius: 0, sides: 5 }],
  ['heart', { kind: 'path', width: 160, height: 115.2, fill: '#5568ff', strokeWidth: 0 }],
  ['line', { width: 160, height: 0, closed: false, fill: 'none', stroke: '#5568ff', strokeWidth: 10 }],
  ['wave', { width: 160, height: 96, closed: false }],
  ['ring', { width: 160, height: 160, closed: true, fill: 'none', stroke: '#5568ff', strokeWidth: 10 }],
])('a %s gets its size and paint', (id, fields) => expect(insertLibraryShape(id, project)).toMatchObject(fields));

// The shorter side decides: 0.32 × 200 = 64.
test('a shape fits a small composition and is numbered after its layers', () => {
  const layers = [createLayer('star', project), createLayer('star', project)];
  const layer = insertLibraryShape('plus', { width: 300, height: 200, duration: 1, layers });
  expect(layer).toMatchObject({ name: 'Плюс 3', width: 64, height: 64, x: 150, y: 100 });
});

test('an unknown shape is refused', () => {
  expect(() => insertLibraryShape('unicorn', project)).toThrow('Unknown shape: unicorn');
});
