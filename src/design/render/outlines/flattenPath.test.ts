import { expect, test } from 'vitest';
import type { Stroke } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects, drawPixels } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { createDesign, sketch, type TestLayer } from '../testing/sketchLayers';
import { booleanBounds, canFlattenTree, flattenPath, outlineStrokePath } from './flattenPath';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
const living = countDrawingObjects(drawing);
const surface = drawing.MakeSurface(1, 1);
if (!surface) throw new Error('No surface.');
const renderer = new CanvasRenderer(drawing, surface);
const before = living();

const red = [solid(1, 0, 0)];
const inner: Stroke = { ...solid(0, 0, 0), weight: 10, align: 'INSIDE' };
const frame: TestLayer = {
  type: 'FRAME',
  width: 60,
  height: 60,
  strokes: [inner],
  children: [
    {
      x: 20,
      y: 20,
      width: 20,
      height: 20,
      rotation: 90,
      fills: red,
      strokes: [{ ...inner, align: 'OUTSIDE' }],
    },
  ],
};

test.each([
  ['flattened', flattenPath, frame, 'KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK'],
  ['as an outline of its strokes', outlineStrokePath, frame, 'KKKKKK KKKKKK KK..KK KK..KK KKKKKK KKKKKK'],
])('a frame %s covers what it showed', (_, flatten, layer, picture) => {
  const graph = createDesign([layer]);
  const path = flatten(renderer, graph.getChildren(graph.getPages()[0].id)[0], graph);
  const pixels = drawPixels(drawing, 60, 60, (canvas) => path && canvas.drawPath(path, renderer.paints.auxFill));
  path?.delete();
  expect(sketch(pixels).replaceAll('\n', ' ')).toBe(picture);
  expect(living()).toEqual(before);
});

test('a boolean shape is as large as what is left of its children, and images have no outline', () => {
  const children = [
    { width: 40, height: 40 },
    { x: 20, width: 40, height: 40 },
  ];
  const graph = createDesign([
    { type: 'BOOLEAN_OPERATION', booleanOperation: 'SUBTRACT', x: 5, y: 7, children },
    { type: 'GROUP', children: [{ fills: [{ ...solid(0, 0, 0), type: 'IMAGE' }] }] },
  ]);
  const [shape, group] = graph.getChildren(graph.getPages()[0].id);
  expect(booleanBounds(renderer, shape, graph)).toEqual({ x: 5, y: 7, width: 20, height: 40 });
  expect([canFlattenTree(renderer, shape, graph), canFlattenTree(renderer, group, graph)]).toEqual([true, false]);
});
