/*
 * Draws sample layers in two ways, as a PNG by the canvas renderer and as an SVG that the browser
 * itself paints, and compares the pixels of both. The constants are building blocks that the rows
 * of the table spread and change, and each row becomes the only child of a yellow frame. The
 * comparison needs a real browser, since it decodes the files with Image and reads them back from
 * an OffscreenCanvas.
 */
import { expect, test } from 'vitest';
import { renderNodesToSVG } from '#design/formats';
import type { Effect, Paint, Stroke } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderNodesToImage } from '../export/renderNodesToImage';
import { createDesign, type TestLayer } from '../testing/sketchLayers';
import { svgOutlines } from './svgOutlines';

const red = [solid(1, 0, 0)];
/**
 * In the frame of 100 by 80 this leaves 20 free on every side, so that strokes of up to 16 outside
 * and the shadows still fall on the yellow ground, where a difference shows.
 */
const box = { x: 20, y: 20, width: 60, height: 40, fills: red };
const faint: Paint = { ...solid(1, 0, 0), opacity: 0.3 };
/**
 * Weight and align come after the paint. A row that spreads another paint over the result thus
 * changes the colour or type and keeps the width and side.
 */
const border = (weight: number, align: Stroke['align'] = 'INSIDE'): Stroke => ({ ...solid(0, 0, 1), weight, align });
const shadow: Effect = {
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 1 },
  offset: { x: 9, y: 9 },
  radius: 4,
  spread: 0,
  visible: true,
};
/**
 * Without offset and blur, only the spread is left of the shadow: around the box of 60 by 40 it is
 * a sharp shape of 72 by 52, of which 6 show on each side.
 */
const ring: Effect = { ...shadow, offset: { x: 0, y: 0 }, radius: 0, spread: 6 };
const gradient: Paint = {
  ...solid(0, 0, 0),
  type: 'GRADIENT_LINEAR',
  gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
  gradientStops: [
    { color: { r: 1, g: 0, b: 0, a: 1 }, position: 0 },
    { color: { r: 0, g: 0, b: 1, a: 1 }, position: 1 },
  ],
};
const none = { x: 0, y: 0 };
/**
 * One straight segment and no region, so there is no inside to which a stroke with the align
 * INSIDE could keep.
 */
const line = {
  vertices: [none, { x: 60, y: 0 }],
  segments: [{ start: 0, end: 1, tangentStart: none, tangentEnd: none }],
  regions: [],
};

/**
 * Two segments, from 0 to 1 and from 1 to 2, that nothing closes. A fill still spans the area
 * between them, which gives this path a shadow.
 */
const corner = {
  vertices: [none, { x: 60, y: 0 }, { x: 60, y: 40 }],
  segments: [0, 1].map((start) => ({ start, end: start + 1, tangentStart: none, tangentEnd: none })),
  regions: [],
};
/**
 * The third segment leads back to the first vertex, and the region makes this a closed shape, in
 * which an inner border has a side to lie on.
 */
const triangle = {
  vertices: corner.vertices,
  segments: [...corner.segments, { start: 2, end: 0, tangentStart: none, tangentEnd: none }],
  regions: [{ windingRule: 'NONZERO' as const, loops: [[0, 1, 2]] }],
};

test.each<[string, TestLayer]>([
  ['a border within its box', { ...box, strokes: [border(8)] }],
  ['a border around a star', { ...box, type: 'STAR', fills: [], strokes: [border(6, 'OUTSIDE')] }],
  ['dashes around a box', { ...box, strokes: [{ ...border(8, 'OUTSIDE'), dashPattern: [12, 8] }] }],
  ['dashes within an ellipse', { ...box, type: 'ELLIPSE', strokes: [{ ...border(8), dashPattern: [12, 6, 4] }] }],
  ['dashes within a star', { ...box, type: 'STAR', strokes: [{ ...border(8), dashPattern: [8, 6] }] }],
  ['several strokes', { ...box, strokes: [border(12, 'CENTER'), { ...border(4, 'CENTER'), ...solid(0, 0, 0) }] }],
  ['a line without an inside', { ...box, type: 'VECTOR', vectorNetwork: line, strokes: [border(6)] }],
  ['the shadow of what shines through', { ...box, fills: [faint], effects: [shadow] }],
  ['a shadow beside it alone', { ...box, fills: [faint], effects: [{ ...shadow, showShadowBehindNode: false }] }],
  ['paints that blend', { ...box, fills: [...red, { ...solid(0, 1, 1), blendMode: 'SCREEN' }] }],
  [
    'a paint that mixes with what lies below, over its shadow',
    {
      ...box,
      fills: [{ ...solid(0, 1, 1), blendMode: 'MULTIPLY' }],
      effects: [{ ...shadow, showShadowBehindNode: false }],
    },
  ],
  ['a colour that says twice how faint it is', { ...box, fills: [{ ...faint, color: { r: 1, g: 0, b: 0, a: 0.3 } }] }],
  ['a ring around a round button', { ...box, cornerRadius: 20, effects: [ring] }],
  ['colours that run over the box of a triangle', { ...box, type: 'POLYGON', pointCount: 3, fills: [gradient] }],
  ['colours in a border around a box', { ...box, strokes: [{ ...border(16, 'OUTSIDE'), ...gradient }] }],
  ['corners that ease into their sides', { ...box, cornerRadius: 20, cornerSmoothing: 1, strokes: [border(6)] }],
  ['the shadow of a box without paint', { ...box, fills: [], effects: [shadow] }],
  [
    'the shadows of a border',
    { ...box, fills: [], strokes: [border(6)], effects: [shadow, { ...shadow, type: 'INNER_SHADOW' }] },
  ],
  [
    'the shadow of an open path',
    { ...box, type: 'VECTOR', vectorNetwork: corner, effects: [{ ...shadow, spread: 2 }] },
  ],
  ['a border within a closed path', { ...box, type: 'VECTOR', vectorNetwork: triangle, strokes: [border(8)] }],
  ['a corner that is longer than half a side', { ...box, independentCorners: true, topLeftRadius: 40 }],
  [
    'a boolean shape that was made here',
    {
      ...box,
      type: 'BOOLEAN_OPERATION',
      booleanOperation: 'SUBTRACT',
      children: [
        { width: 60, height: 40 },
        { type: 'ELLIPSE', x: 10, y: 10, width: 20, height: 20 },
      ],
    },
  ],
  [
    'a border around one side',
    { ...box, independentStrokeWeights: true, borderBottomWeight: 9, strokes: [border(9, 'OUTSIDE')] },
  ],
  [
    'a shadow within a frame, below its layers',
    {
      ...box,
      type: 'FRAME',
      effects: [{ ...shadow, type: 'INNER_SHADOW' }],
      children: [{ width: 40, height: 30, fills: [solid(1, 1, 1)] }],
    },
  ],
  [
    'a layer that is cut and mixes with its frame',
    {
      ...box,
      type: 'FRAME',
      clipsContent: true,
      children: [{ x: 30, width: 50, height: 30, fills: [solid(0, 1, 1)], blendMode: 'MULTIPLY' }],
    },
  ],
  [
    'a card that is round below, with a border inside',
    {
      ...box,
      fills: [{ ...solid(0, 1, 0), opacity: 0.5 }],
      strokes: [{ ...solid(0, 0, 0), weight: 4, align: 'INSIDE' }],
      independentCorners: true,
      bottomLeftRadius: 16,
      bottomRightRadius: 16,
    },
  ],
  [
    'the shadows of a group',
    {
      ...box,
      type: 'GROUP',
      fills: [],
      effects: [shadow, { ...shadow, type: 'INNER_SHADOW' }],
      children: [
        { type: 'GROUP', children: [{ type: 'ELLIPSE', width: 30, height: 30, fills: red }] },
        { x: 36, y: 10, width: 20, height: 20, fills: [solid(0, 1, 1)] },
      ],
    },
  ],
  [
    'the shadow of what lies in a frame with a fill that nobody sees',
    {
      ...box,
      type: 'FRAME',
      fills: [{ ...solid(0, 0, 1), opacity: 0 }],
      effects: [shadow],
      children: [{ width: 30, height: 20, fills: red }],
    },
  ],
  [
    'the shadow of a picture that a frame rounds',
    {
      ...box,
      type: 'FRAME',
      fills: [],
      clipsContent: true,
      cornerRadius: 15,
      effects: [shadow],
      children: [{ x: -10, y: -10, width: 90, height: 90, fills: red }],
    },
  ],
  [
    'a group, which cuts nothing off',
    { ...box, type: 'GROUP', fills: [], clipsContent: true, children: [{ x: -10, width: 30, height: 30, fills: red }] },
  ],
])('the SVG of a design looks as the canvas draws it: %s', async (_, layer) => {
  const drawing = await loadDrawingLibrary();
  // One pixel is enough, as this surface only serves to construct the renderer; the compared
  // picture is what renderNodesToImage returns.
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  // The opaque yellow gives blend modes something to mix with: cyan multiplied with it becomes
  // green, which neither colour alone would show.
  const graph = createDesign([{ type: 'FRAME', width: 100, height: 80, fills: [solid(1, 1, 0)], children: [layer] }]);
  const [page] = graph.getPages();
  const png = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
  const { stroke, combined } = svgOutlines(renderer, graph);
  const svg = renderNodesToSVG(graph, page.childIds, { outlines: { stroke, combined } });
  // The functions in outlines work with the renderer, so it may go only after the SVG has been
  // written as a string.
  renderer.destroy();
  // Both files take the same way through the browser's decoder. Where one of them was not made,
  // its blob is empty, decode rejects, and the test fails.
  const [drawn, written] = await Promise.all([
    pixelsOf(new Blob([png?.slice() ?? ''])),
    pixelsOf(new Blob([svg ?? ''], { type: 'image/svg+xml' })),
  ]);
  // Each pixel has four values, so 100 by 80 pixels give 32000. Fewer than 160 of them may be more
  // than 60 of 255 apart, which lets smoothed edges differ a little but not a missing border or
  // shadow.
  const others = drawn.filter((value, k) => Math.abs(value - written[k]) > 60);
  expect(others.length / drawn.length).toBeLessThan(0.005);
});

async function pixelsOf(file: Blob): Promise<Uint8ClampedArray> {
  const image = new Image();
  image.src = URL.createObjectURL(file);
  // Before the image is decoded it has no size for the canvas below and nothing to draw on it.
  await image.decode();
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d');
  context?.drawImage(image, 0, 0);
  return context?.getImageData(0, 0, image.width, image.height).data ?? new Uint8ClampedArray();
}
