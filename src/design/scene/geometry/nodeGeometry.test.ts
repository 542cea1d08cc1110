/*
 * Checks where nodes lie and how far their drawing reaches, from single matrices up to whole
 * subtrees. The simpler cases use lone nodes without a graph; those about parents, clipping and
 * masks each build a document of their own, so changes made in one test don't reach another.
 */
import { expect, test } from 'vitest';
import { Matrix2D } from '#basics';
import { roundedVectorFillGeometry } from '../corners/roundedVectors';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { createRichDocument, solid, stroke, triangle } from '../testing/createRichDocument';
import { intersectBounds } from './boxes';
import { getLocalMatrix } from './localMatrix';
import { polygonPoints } from './polygonPoints';
import { boundsOfSubtrees, nodeVisualBounds } from './visualBounds';
import { getAxisAlignedWorldBounds, getWorldGeometry } from './worldMatrix';

/**
 * Fields left out take their defaults; the numbers expected below count on a box of 100 by 100.
 */
const node = (type: DesignNodeType, fields: Partial<DesignNode>) => createDesignNode(() => 'a', type, fields);

// The two lists are flat x, y pairs: points in the node's own box, then the same points in its
// parent. In the last case the order shows: turned first, (0, 0) goes to (100, 0) and is mirrored
// back to (0, 0), while mirroring first would end at (100, 100).
test.each<[string, DesignNode, number[], number[]]>([
  [
    'a line turns about its start',
    node('LINE', { x: 5, y: 6, height: 0, rotation: 90 }),
    [0, 0, 100, 0],
    [5, 6, 5, 106],
  ],
  [
    'a rectangle about its centre',
    node('RECTANGLE', { x: 5, y: 6, height: 20, rotation: 90 }),
    [50, 10, 0, 0],
    [55, 16, 65, -34],
  ],
  ['a flip keeps the box', node('FRAME', { x: 5, y: 6, flipX: true }), [0, 0, 100, 0], [105, 6, 5, 6]],
  ['a box is turned before it is flipped', node('FRAME', { flipX: true, rotation: 90 }), [0, 0], [0, 0]],
])('%s', (_, placed, points, expected) => {
  for (const [k, value] of Matrix2D.mapPoints(getLocalMatrix(placed), points).entries()) {
    expect(value).toBeCloseTo(expected[k], 9);
  }
});

test('matrices lead back unless they flatten', () => {
  // The rightmost matrix applies first, so the point is scaled, then turned, then moved.
  const matrix = Matrix2D.multiply(Matrix2D.translated(3, 4), Matrix2D.rotated(1, 5, 6), Matrix2D.scaled(2, 3, 7, 8));
  const back = Matrix2D.invert(matrix);
  const there = Matrix2D.mapPoint(matrix, { x: 9, y: 10 });
  expect(back && Matrix2D.mapPoint(back, there)).toEqual({ x: expect.closeTo(9), y: expect.closeTo(10) });
  // A scale of 0 puts every x in one place, so no inverse can tell them apart.
  expect(Matrix2D.invert(Matrix2D.scaled(0, 1))).toBeNull();
  expect(() => Matrix2D.mapPoints(matrix, [1])).toThrow('mapPoints requires even length [x,y,...].');
});

test('what a node draws lies in its bounds, however it and those around it are turned', () => {
  const { graph, ids } = createRichDocument();
  // Turning the section moves what it holds as well, so the loop also meets nodes whose turn comes
  // only from a parent.
  graph.updateNode(ids.section, { rotation: 20, flipY: true });
  const getNode = (id: string) => graph.getNode(id);
  const positionOf = (id: string) => graph.getAbsolutePosition(id);
  for (const each of graph.getAllNodes()) {
    const { x, y, width, height } = getAxisAlignedWorldBounds(each, graph);
    const bounds = nodeVisualBounds(each, positionOf, getNode);
    const isInside =
      bounds.minX <= x + 1e-9 &&
      bounds.minY <= y + 1e-9 &&
      bounds.maxX >= x + width - 1e-9 &&
      bounds.maxY >= y + height - 1e-9;
    // The name is compared along so that a failure tells which node it was.
    expect([each.name, isInside]).toEqual([each.name, true]);
  }
});

// Each step builds on the changes before it, so their order matters.
test('frames cut what they hold, and hidden layers add nothing', () => {
  const { graph, ids } = createRichDocument();
  const bounds = () =>
    boundsOfSubtrees(
      [ids.list],
      (id) => graph.getNode(id),
      (id) => graph.getAbsolutePosition(id),
    );
  const box = { minX: 100, minY: 50, maxX: 300, maxY: 350 };
  graph.updateNode(ids.row, { x: -500, strokes: [stroke(4)] });
  expect(bounds()).toEqual(box);
  graph.updateNode(ids.list, { clipsContent: false });
  // The list begins at 100, the row 500 to the left of that, and its stroke reaches 2 further: 100
  // - 500 - 2 = -402.
  expect(bounds()).toEqual({ ...box, minX: -402 });
  const mask = graph.createNode('RECTANGLE', ids.list, { x: -100, width: 10, height: 10, isMask: true });
  // The mask was added last; the row has to come after it to be cut by it.
  graph.reorderChild(ids.row, ids.list, 9);
  expect(bounds()).toEqual(box);
  graph.updateNode(ids.row, { x: -95 });
  // The row now meets the mask across but not down, as the mask is only 10 high. The mask spans 0
  // to 10 on the canvas and adds nothing itself, or `minX` would be 0.
  expect(bounds()).toEqual(box);
  graph.updateNode(ids.row, { y: 0 });
  // At the mask's height the row shows from 100 - 95 - 2 = 3.
  expect(bounds()).toEqual({ ...box, minX: 3 });
  graph.deleteNode(mask.id);
  graph.updateNode(ids.row, { visible: false });
  expect(bounds()).toEqual(box);
  graph.updateNode(ids.list, { visible: false });
  expect(bounds()).toBeNull();
  // Boxes that share just the edge at 300 have no area in common.
  expect(intersectBounds(box, { ...box, minX: 300, maxX: 400 })).toBeNull();
});

// Only the edges listed are compared. In the second case the bottom border's own weight counts
// instead of the stroke's 1: 20 + 6 = 26.
test.each<[string, Partial<DesignNode>, object]>([
  [
    'has shrunk since its file was made',
    { width: 30, fillGeometry: roundedVectorFillGeometry(triangle, []) },
    { minX: 0, maxX: 30 },
  ],
  [
    'has a wider border below',
    { height: 20, strokes: [stroke(1, 'OUTSIDE')], independentStrokeWeights: true, borderBottomWeight: 6 },
    { maxY: 26 },
  ],
])('a frame reaches as far as it is drawn when it %s', (_, fields, bounds) => {
  expect(nodeVisualBounds(node('FRAME', fields), () => ({ x: 0, y: 0 }))).toMatchObject(bounds);
});

test('an underline reaches below its text', () => {
  const text = node('TEXT', { height: 20, fontSize: 20, textDecoration: 'UNDERLINE', fills: [solid(0, 0, 0)] });
  // This comes to 31.85, so the box's height of 20 alone would leave the line out.
  expect(nodeVisualBounds(text, () => ({ x: 0, y: 0 })).maxY).toBeCloseTo(20 + 3.6 + 1.25 + 7);
});

test('stars alternate between two circles, from the top', () => {
  // With an inner radius of 0 each inner point falls on the centre, (50, 50). Five tips and five
  // inner points make ten, two of them taken out here.
  const [top, inner, ...others] = polygonPoints(node('STAR', { starInnerRadius: 0 }));
  expect([top, inner, others.length]).toEqual([{ x: expect.closeTo(50), y: 0 }, { x: 50, y: 50 }, 8]);
  // Fewer than three points would enclose nothing, so a count of 2 still gives a triangle.
  expect(polygonPoints(node('POLYGON', { pointCount: 2 }))).toHaveLength(3);
});

test('the world geometry of a mirrored node tells its turn as the user sees it', () => {
  const { graph, ids } = createRichDocument();
  const mirrored = graph.createNode('FRAME', ids.pageId, { x: 10, y: 20, width: 50, height: 30, flipX: true });
  // `x` follows the node's own (0, 0), which mirroring puts on the right edge at 10 + 50 = 60,
  // while `boundX` stays at 10. The half turn is -180 here, where `rotation` of `getNodeSpace`
  // gives 180.
  expect(getWorldGeometry(mirrored, graph)).toEqual({
    x: 60,
    y: 20,
    boundX: 10,
    boundY: 20,
    width: 50,
    height: 30,
    rotation: -180,
    centerX: 35,
    centerY: 35,
  });
});
