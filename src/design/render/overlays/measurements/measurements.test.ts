/*
 * Checks the pure calculations behind the measurements and the step of the rulers, without
 * drawing. Segments are compared as short strings, guide distances as a type and a value.
 */
import { expect, test } from 'vitest';
import { createDesign } from '../../testing/sketchLayers';
import { majorStep } from '../rulers/drawRulers';
import { measureBetween } from './measureBetween';
import { measureGuideRedline } from './measureGuideRedline';

const box = { x: 100, y: 100, width: 50, height: 50 };

test.each([
  [
    'inside, touching one side',
    { x: 100, y: 110, width: 20, height: 20 },
    'x 120–150 at 120, y 100–110 at 110, y 130–150 at 110',
  ],
  ['beside it', { x: 200, y: 120, width: 10, height: 10 }, 'x 150–200 at 125'],
  [
    'above on the right, where both ways meet in a corner',
    { x: 170, y: 20, width: 10, height: 40 },
    'x 150–170 at 60, y 60–100 at 150',
  ],
  ['at its edge', { x: 150, y: 100, width: 10, height: 50 }, ''],
])('distances to a box %s', (_, other, expected) => {
  const segments = measureBetween(other, box).map(({ axis, from, to, cross }) => `${axis} ${from}–${to} at ${cross}`);
  expect(segments.join(', ')).toBe(expected);
});

test('a dragged guide tells how far it is from a frame, and inside from what is nearest', () => {
  const graph = createDesign([
    {
      type: 'FRAME',
      x: 100,
      width: 200,
      children: [
        { type: 'GROUP', x: 20, width: 30, children: [{ x: 100, width: 5 }] },
        { x: 90, visible: false },
      ],
    },
  ]);
  // On the canvas the frame spans x 100 to 300, the group 120 to 150 and the rectangle within it
  // 220 to 225. So a guide at 210 is 60 from the group, but with `deep` 10 from the rectangle.
  const page = graph.getPages()[0];
  const measure = (position: number, deep?: boolean) => {
    const redline = measureGuideRedline(graph, page.id, page.childIds[0], 'x', position, deep);
    return redline && [graph.getNode(redline.targetId)?.type, redline.segment.value];
  };
  expect([measure(80), measure(160), measure(210), measure(210, true)]).toEqual([
    ['FRAME', 20],
    ['GROUP', 10],
    ['GROUP', 60],
    ['RECTANGLE', 10],
  ]);
});

// Multiplied by the zoom, the steps are 100, 140, 150, 100 and 128 pixels apart on the screen: the
// step changes so that numbers neither crowd nor thin out.
test.each([
  [1, 100],
  [0.7, 200],
  [3, 50],
  [0.01, 10_000],
  [256, 0.5],
])('at a zoom of %s the ruler has a number every %s units', (zoom, step) => expect(majorStep(zoom)).toBeCloseTo(step));
