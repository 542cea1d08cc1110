import { expect, test } from 'vitest';
import { createProject, layerOutline } from '#animation/document';
import { strokeToPathLayer } from './strokeToPathLayer';

const view = createProject();

test('a stroke becomes a path that is drawn where the hand drew it', () => {
  const stroke = Array.from({ length: 50 }, (_, k) => ({ x: 100 + 2 * k, y: 40 }));
  const layer = strokeToPathLayer(stroke, view);
  expect(layer).toMatchObject({ name: 'Рисунок 1', x: 149, y: 40, width: 98, fill: 'none', closed: false });
  expect(layer && layerOutline(layer).v).toEqual([
    [-49, 0],
    [49, 0],
  ]);
});

test('a long scribble gets few points, and a tap makes no layer', () => {
  const scribble = Array.from({ length: 6000 }, (_, k) => ({ x: k % 500, y: 256 + 250 * Math.sin(k * 1.7) }));
  expect(strokeToPathLayer(scribble, view)?.points.length).toBeLessThanOrEqual(512);
  expect(strokeToPathLayer([{ x: 5, y: 5 }], view)).toBeNull();
  expect(
    strokeToPathLayer(
      [
        { x: 5, y: 5 },
        { x: 5.2, y: 5 },
      ],
      view,
    ),
  ).toBeNull();
});
