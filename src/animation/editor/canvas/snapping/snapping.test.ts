/*
 * Tests the two halves of snapping apart from each other. `collectSnapTargets` gets a small
 * composition with layers that count and layers that do not, and `snapDelta` gets targets and
 * anchors written by hand, so its numbers do not depend on how targets are collected.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type Layer } from '#animation/document';
import { collectSnapTargets } from './collectSnapTargets';
import { noGuides, type SnapGuides, type SnapTarget } from './SnapTarget';
import { type SnapContext, snapDelta } from './snapDelta';

const project = createProject();
const points = [
  { x: 0, y: 0 },
  { x: 40, y: 0 },
  { x: 40, y: 20 },
];
const make = (id: string, fields: Partial<Layer>) => createLayer('rectangle', project, { id, ...fields });
/**
 * The last two must add nothing: one is invisible and the other has ended by 1 s, when the targets
 * are collected. Their odd places, 7 and 9, would stand out in the lists.
 */
const layers = [
  make('box', { x: 100, y: 50, width: 40, height: 20, cornerRadius: 0 }),
  make('path', { kind: 'path', x: 300, y: 300, width: 40, height: 20, points, rotation: 90 }),
  make('hidden', { visible: false, x: 7 }),
  make('over', { outPoint: 0.5, x: 9 }),
];
const view = { ...project, layers };

/**
 * Rounded, since turning a layer leaves tiny fractions.
 */
const values = (targets: { value: number }[]) => targets.map(({ value }) => Math.round(value));

test('a moved layer snaps to the composition and to the boxes of all layers that show', () => {
  // The path is the dragged layer, so its own box is missing. The other box is 40 wide around 100,
  // which gives 80, 100 and 120.
  const [x, y] = collectSnapTargets(view, 1, 'path');
  expect(values(x)).toEqual([0, 80, 100, 120, 256, 512]);
  expect(values(y)).toEqual([0, 40, 50, 60, 256, 512]);
  expect(x.map(({ kind }) => kind)).toEqual(['edge', 'layer', 'layer', 'layer', 'center', 'edge']);
});

test('a moved vertex snaps to all others, also of its own path, where they lie in the composition', () => {
  // The quarter turn takes the vertex 40, 20 to 280, 340, while 0, 0 stays at 300, 300. A place
  // that is already taken keeps its first kind, so only new places are listed as points.
  const [x, y] = collectSnapTargets(view, 1, 'path', 1);
  expect(values(x.filter(({ kind }) => kind === 'point'))).toEqual([280, 300]);
  expect(values(y.filter(({ kind }) => kind === 'point'))).toEqual([300, 340]);
});

const targets = (...values: number[]): SnapTarget[] => values.map((value) => ({ value, kind: 'layer' }));
/**
 * At scale 2, a reach of 6 pixels is 3 units. The targets must be sorted and no axis may be empty,
 * because the search goes by halves. The one at 5000 is out of reach, so the second axis keeps its
 * 7.
 */
const context: SnapContext = { targets: [targets(0, 100, 120), targets(5000)], anchors: [[50, 40, 60], [0]], scale: 2 };
const move = (delta: number, before: SnapGuides = noGuides) => snapDelta(context, [delta, 7], before);

test.each([
  ['reaches less than 6 screen pixels', 52.95, 50],
  ['and not a whole 6', 53, 53],
  ['prefers the middle over an edge as near', 55, 55],
  ['takes the edge that lies nearer', 61, 60],
])('a snap %s', (_, delta, expected) => {
  expect(move(delta).delta).toEqual([expected, 7]);
});

// The guide joins the middle, 50, to the target 100. At 55 it is 5 units or 10 pixels away and
// still holds, at 55.1 it is 10.2 away and lets go. At 56 the edges are 8 pixels from their
// targets, too far to catch the drag.
test('a guide holds longer than it reaches, until another is clearly nearer', () => {
  const { guides } = move(51);
  expect(guides[0]).toEqual({ value: 100, kind: 'layer', anchor: 0 });
  expect(move(55, guides).delta[0]).toBe(50);
  expect(move(55.1, guides).delta[0]).toBe(55.1);
  expect(move(57.5, [{ value: 100, kind: 'layer', anchor: 1 }, null]).delta[0]).toBe(60);
  expect(move(56, guides).delta[0]).toBe(56);
});
