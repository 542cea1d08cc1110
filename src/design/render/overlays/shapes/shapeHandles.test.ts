/*
 * Checks where shape handles stand on the screen, what a dragged pointer becomes, and which
 * corners a new radius reaches. The helper makes nodes of 200 by 200 units unless told otherwise,
 * so 100 is both the middle and the largest radius of a rectangle. Without any pan, screen and
 * node coordinates agree at zoom 1.
 */
import { expect, test } from 'vitest';
import { createDesignNode, type DesignNode, getNodeSpace, SceneGraph } from '#design/scene';
import {
  cornerRadiusChanges,
  cornerRadiusFromPointer,
  editsSingleCorner,
  pointCountFromPointer,
  shapeHandlePositions,
  starRatioFromPointer,
} from './shapeHandles';

function shape(type: DesignNode['type'], fields: Partial<DesignNode> = {}): DesignNode {
  return createDesignNode(() => type, type, { width: 200, height: 200, ...fields });
}

test('handles of corners stand inside the shape and beside its middle, and small shapes have none', () => {
  const space = getNodeSpace(new SceneGraph());
  const first = (node: DesignNode, zoom = 1) => {
    const [handle] = shapeHandlePositions(node, space, { panX: 0, panY: 0, zoom });
    return handle && [handle.handle, Math.round(handle.point.x * 10) / 10, Math.round(handle.point.y * 10) / 10];
  };
  // A radius of 0 still puts the handle 12.5 pixels in on both axes, and one of 100 is held back
  // to 100 - 12.5 = 87.5.
  expect(first(shape('RECTANGLE'))).toEqual(['topLeft', 12.5, 12.5]);
  expect(first(shape('ROUNDED_RECTANGLE', { cornerRadius: 40 }))).toEqual(['topLeft', 40, 40]);
  expect(first(shape('RECTANGLE', { cornerRadius: 100 }))).toEqual(['topLeft', 87.5, 87.5]);
  expect(first(shape('RECTANGLE'), 0.5)).toBeUndefined();
  expect(first(shape('STAR'))?.[0]).toBe('point');
});

test('dragged handles give whole numbers within their limits', () => {
  const rectangle = shape('RECTANGLE');
  const radius = (at: number, snap = false) => cornerRadiusFromPointer(rectangle, 'topLeft', { x: at, y: at }, snap);
  // 25 is 2.5 steps of 10, which round up to 3.
  expect([radius(23.4), radius(23.4, true), radius(25, true), radius(180), radius(-5)]).toEqual([23, 20, 30, 100, 0]);
  const polygon = shape('POLYGON');
  const counts = [
    [100, 200],
    [200, 100],
    [100.01, 0],
  ].map(([x, y]) => pointCountFromPointer(polygon, { x, y }));
  // Straight below the middle is half a turn: 2 points, raised to 3. A quarter turn gives 4, and a
  // hair right of the top gives thousands, cut to 60.
  expect(counts).toEqual([3, 4, 60]);
  const ratios = [
    [100, 100],
    [150, 100],
    [300, 100],
  ].map(([x, y]) => starRatioFromPointer(polygon, { x, y }));
  expect(ratios).toEqual([0, 0.5, 1]);
});

test('one corner changes alone where corners differ, unless it is asked for otherwise', () => {
  const corners = { topLeftRadius: 8, topRightRadius: 8, bottomRightRadius: 8, bottomLeftRadius: 0 };
  const uneven = shape('RECTANGLE', { independentCorners: true, ...corners });
  expect([editsSingleCorner(uneven, false), editsSingleCorner(uneven, true)]).toEqual([true, false]);
  expect(cornerRadiusChanges(uneven, 'topRight', 4, true)).toEqual({
    ...corners,
    topRightRadius: 4,
    independentCorners: true,
  });
  expect(cornerRadiusChanges(uneven, 'topRight', 4, false)).toMatchObject({ cornerRadius: 4, bottomLeftRadius: 4 });
});
