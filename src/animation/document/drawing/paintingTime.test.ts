/*
 * Holds `paintingTime` to rough bounds: tangled shapes must come out as seconds, and large but
 * orderly ones as a moment. `timeOf` evaluates a single layer at time 0 and counts its nodes
 * several times over in one call.
 */
import { expect, test } from 'vitest';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { evaluateScene } from './evaluateScene';
import { paintingTime } from './paintingTime';

const empty = createProject();
/**
 * Multiplying and taking the remainder throws neighbours far apart, (0, 0), (3791, 2113), (2579,
 * 4226), so that the lines cross each other very often.
 */
const scribble = Array.from({ length: 9000 }, (_, k) => ({ x: (k * 3791) % 5003, y: (k * 2113) % 5003 }));
/**
 * As many points, but x only grows, so no line crosses another.
 */
const hatching = scribble.map((_, k) => ({ x: k, y: k % 2 }));
/**
 * Handles point away from the neighbours in the row, so the curves turn back. Such hooks cost time
 * in strokes and none in fills.
 */
const hooks = scribble.map((_, k) => ({
  x: (k % 100) * 50,
  y: Math.floor(k / 100) * 50,
  outX: -1,
  outY: -2,
  inX: 1,
  inY: 2,
}));
const path = (fields: Partial<Layer>) =>
  createLayer('path', empty, { width: 500, height: 500, points: scribble, fill: 'none', ...fields });
const clip = {
  width: 9,
  height: 9,
  shapes: [{ fillRule: 'evenodd' as const, contours: [{ points: scribble, closed: true }] }],
};
const d = `M${scribble.map(({ x, y }) => `${x} ${y}`).join('L')}`;
const drawing = { tag: 'path', attrs: { id: 'a', d }, children: [] };
const again = { tag: 'use', attrs: { href: '#a' }, children: [] };
/**
 * The ten copies must be inside the artwork, since one that was painted already counts only once
 * per call.
 */
const root = { tag: 'svg', attrs: { viewBox: '0 0 5003 5003' }, children: [drawing, ...Array(9).fill(again)] };

const timeOf = (layer: Layer, times = 10) => {
  const nodes = evaluateScene({ ...empty, layers: [layer] }).at(0);
  return paintingTime(Array(times).fill(nodes).flat(), empty);
};

test.each<[string, Layer]>([
  ['lines', path({ strokeWidth: 2 })],
  ['lines around curves that turn back', path({ points: hooks, strokeWidth: 2 })],
  ['areas', path({ fill: '#000000' })],
  ['clips', createLayer('star', empty, { clips: [clip] })],
  ['artwork that repeats one', createLayer('rectangle', empty, { svg: { root, width: 9, height: 9 } })],
])('a browser takes seconds for ten scribbles as %s', (_, layer) => {
  expect(timeOf(layer)).toBeGreaterThan(2000);
});

test('what is large but not tangled takes it a moment', () => {
  expect(timeOf(path({ points: hatching, fill: '#000000', width: 100, height: 100 }))).toBeLessThan(500);
  expect(timeOf(path({ points: hooks, fill: '#000000', strokeWidth: 0 }))).toBeLessThan(500);
  expect(timeOf(createLayer('star', empty, { strokeWidth: 9 }), 200)).toBeLessThan(100);
});
