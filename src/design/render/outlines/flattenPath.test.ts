/*
 * Checks the paths made from layers against what these layers show. Most cases build a small
 * design, flatten its first layer and compare the filled path with a coarse picture, single points
 * or the drawn text. One renderer on a 1 by 1 surface serves them all, and the pictures are drawn
 * apart from it. Paths live outside the garbage collector, so a test has to delete those it gets.
 */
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
/**
 * Taken once the renderer and its surface exist, so that these don't count as left over in the
 * comparisons below.
 */
const before = living();

const red = [solid(1, 0, 0)];
const inner: Stroke = { ...solid(0, 0, 0), weight: 10, align: 'INSIDE' };
/**
 * The frame's stroke covers the outer 10 units, and the child's the ring from 10 to 50 around its
 * box. Together they leave only the box from 20 to 40 open, which the child's fill closes when the
 * whole is flattened.
 */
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

const roundBelow: TestLayer = {
  width: 30,
  height: 60,
  strokes: [inner],
  independentCorners: true,
  bottomLeftRadius: 5,
  bottomRightRadius: 5,
};
const stroked = { width: 60, height: 60, fills: red, strokes: [inner] };
/**
 * The second box starts at y 20, so the top two rows end at x 40 and the others reach 60.
 */
const twoStroked: TestLayer = {
  type: 'BOOLEAN_OPERATION',
  booleanOperation: 'UNION',
  children: [
    { ...stroked, width: 40 },
    { ...stroked, x: 30, y: 20, width: 30, height: 40 },
  ],
};
const ring: TestLayer = { width: 60, height: 60, strokes: [inner] };
/**
 * The children overlap from x 30 to 40. Their inner edges must leave no trace in the ring, which
 * runs around the union only.
 */
const ringOfTwo: TestLayer = {
  ...ring,
  type: 'BOOLEAN_OPERATION',
  booleanOperation: 'UNION',
  children: [
    { width: 40, height: 60 },
    { x: 30, width: 30, height: 60 },
  ],
};
/** Drawn against the clock, unlike what the drawing library makes of its stroke. */
const backwards: TestLayer = {
  ...stroked,
  type: 'ELLIPSE',
  strokes: [{ ...inner, align: 'CENTER', weight: 20 }],
  arcData: { startingAngle: Math.PI / 2, endingAngle: -Math.PI / 2, innerRadius: 0 },
};
/** Many icons have such a box, as large as all of them. */
const besideUnseenBox: TestLayer = {
  type: 'GROUP',
  children: [
    { width: 20, height: 20, fills: red },
    { width: 60, height: 60 },
  ],
};
/** Drawing tools put one around most icons, and cut holes with it. */
const masked: TestLayer = {
  type: 'GROUP',
  children: [
    {
      type: 'GROUP',
      isMask: true,
      maskType: 'LUMINANCE',
      children: [
        { width: 40, height: 60, fills: [solid(1, 1, 1)] },
        { x: 10, y: 10, width: 20, height: 20, fills: [solid(0, 0, 0)] },
      ],
    },
    { width: 60, height: 40, fills: red },
  ],
};
/**
 * The child reaches from x 10 to 70, but the frame ends at 30, so two cells in each of two rows
 * remain.
 */
const clipped: TestLayer = {
  type: 'FRAME',
  width: 30,
  height: 60,
  clipsContent: true,
  children: [{ x: 10, y: 10, width: 60, height: 20, fills: red }],
};
/**
 * The boxes meet at x 30, where their strokes lie side by side from 20 to 40: K.KK.K.
 */
const twoBoxes: TestLayer = { type: 'GROUP', width: 60, height: 60, children: [roundBelow, { ...roundBelow, x: 30 }] };

// A picture reads row by row from the top, with a K or a dot for 10 by 10 units. In the last case
// the half ellipse starts at x 30 and its centred stroke of 20 adds 10 to the left, which leaves
// two dots in each row.
test.each([
  ['that is flattened', flattenPath, frame, 'KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK'],
  ['as an outline of its strokes', outlineStrokePath, frame, 'KKKKKK KKKKKK KK..KK KK..KK KKKKKK KKKKKK'],
  ['with two boxes as an outline of strokes', outlineStrokePath, twoBoxes, 'KKKKKK K.KK.K K.KK.K K.KK.K K.KK.K KKKKKK'],
  ['with a stroke inside', flattenPath, stroked, 'KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK KKKKKK'],
  ['with nothing but a stroke', flattenPath, ring, 'KKKKKK K....K K....K K....K K....K KKKKKK'],
  [
    'of two shapes with nothing but a stroke around both',
    flattenPath,
    ringOfTwo,
    'KKKKKK K....K K....K K....K K....K KKKKKK',
  ],
  ['of two shapes with strokes inside', flattenPath, twoStroked, 'KKKK.. KKKK.. KKKKKK KKKKKK KKKKKK KKKKKK'],
  ['beside a box that shows nothing', flattenPath, besideUnseenBox, 'KK.... KK.... ...... ...... ...... ......'],
  ['cut by the light of a mask', flattenPath, masked, 'KKKK.. K..K.. K..K.. KKKK.. ...... ......'],
  ['cut by its frame', flattenPath, clipped, '...... .KK... .KK... ...... ...... ......'],
  ['drawn against the clock', flattenPath, backwards, '..KKKK ..KKKK ..KKKK ..KKKK ..KKKK ..KKKK'],
])('a layer %s covers what it showed', (_, flatten, layer, picture) => {
  const graph = createDesign([layer]);
  const path = flatten(renderer, graph.getChildren(graph.getPages()[0].id)[0], graph);
  // Without a path nothing is drawn, and the empty picture fails the comparison, as each expected
  // one has a K somewhere.
  const pixels = drawPixels(drawing, 60, 60, (canvas) => path && canvas.drawPath(path, renderer.paints.auxFill));
  path?.delete();
  expect(sketch(pixels).replaceAll('\n', ' ')).toBe(picture);
  // With the result deleted, the count must be back where it began, which shows that flattening
  // freed the paths it made on its way.
  expect(living()).toEqual(before);
});

test('the outline of a stroke is as round as the layer, however small that is', () => {
  const strokes: Stroke[] = [{ ...inner, weight: 1, align: 'CENTER' }];
  const graph = createDesign([{ type: 'ELLIPSE', width: 4, height: 4, strokes }]);
  const path = outlineStrokePath(renderer, graph.getChildren(graph.getPages()[0].id)[0], graph);
  // Whole radians never repeat an angle, so 90 of them spread around the circle. The radius of 2
  // and half the stroke put the outer edge at 2.5: points at 2.49 must all lie inside and those at
  // 2.51 all outside. A coarse polygon would mix both answers.
  const covered = (radius: number) =>
    Array.from({ length: 90 }, (_, k) => path?.contains(2 + radius * Math.cos(k), 2 + radius * Math.sin(k)));
  expect([2.49, 2.51].map((radius) => [...new Set(covered(radius))])).toEqual([[true], [false]]);
  path?.delete();
});

test('a boolean shape is as large as what is left of its children, and images have no outline', () => {
  const children = [
    { width: 40, height: 40 },
    { x: 20, width: 40, height: 40 },
  ];
  // The second child takes away all from x 20 on, which leaves 20 by 40. The bounds are in the
  // parent's coordinates, hence the 5 and 7. In the group, a single image fill deep inside is
  // enough for a no.
  const graph = createDesign([
    { type: 'BOOLEAN_OPERATION', booleanOperation: 'SUBTRACT', x: 5, y: 7, children },
    { type: 'GROUP', children: [{ fills: [{ ...solid(0, 0, 0), type: 'IMAGE' }] }] },
  ]);
  const [shape, group] = graph.getChildren(graph.getPages()[0].id);
  expect(booleanBounds(renderer, shape, graph)).toEqual({ x: 5, y: 7, width: 20, height: 40 });
  expect([canFlattenTree(renderer, shape, graph), canFlattenTree(renderer, group, graph)]).toEqual([true, false]);
});

test.each<[string, TestLayer, boolean]>([
  ['that is slanted', { text: 'Hamburg', italic: true }, true],
  [
    'that its font has no bold letters for',
    { text: 'Hamburg', fontWeight: 700, fontFamily: 'Noto Naskh Arabic' },
    true,
  ],
  ['in joined letters with dots', { text: 'بيت', fontFamily: 'Noto Naskh Arabic' }, true],
  ['whose font shows other figures', { text: '12', fontFeatures: [{ tag: 'TNUM', enabled: true }] }, true],
  ['with a letter that has no outline', { text: 'Hi 👋' }, false],
])('a text %s becomes a shape that looks the same, or none', async (_, fields, isFlattened) => {
  const graph = createDesign([
    { type: 'TEXT', width: 200, height: 60, fontSize: 40, fills: [solid(0, 0, 0)], ...fields },
  ]);
  const [page] = graph.getPages();
  const [text] = graph.getChildren(page.id);
  // Fonts load asynchronously, and the answers below depend on the letters of the right one.
  await expect.poll(() => renderer.texts.isNodeFontLoaded(text)).toBe(true);
  expect(canFlattenTree(renderer, text, graph)).toBe(isFlattened);
  const path = isFlattened && flattenPath(renderer, text, graph);
  if (!path) return;
  const drawn = drawPixels(drawing, 200, 60, (canvas) => renderer.renderSceneToCanvas(canvas, graph, page.id));
  const filled = drawPixels(drawing, 200, 60, (canvas) => canvas.drawPath(path, renderer.paints.auxFill));
  path.delete();
  // Adds up only the alpha, the last of four bytes per pixel. A pixel with 200 in the drawn text
  // and 180 in the filled path adds 20 to the difference and 200 to the total it is divided by.
  const ink = (all: number, byte: number, k: number) => (k % 4 === 3 ? all + byte : all);
  const difference = drawn.bytes.map((byte, k) => Math.abs(byte - filled.bytes[k])).reduce(ink, 0);
  expect(difference / drawn.bytes.reduce(ink, 0)).toBeLessThan(0.35);
});

test('a letter that its font draws as one line over itself gets an outline without that crossing, and a line through it no holes', async () => {
  const letter: TestLayer = { type: 'TEXT', text: 'e', width: 60, height: 60, fontSize: 40 };
  const graph = createDesign([letter, { ...letter, textDecoration: 'STRIKETHROUGH' }]);
  const [plain, struck] = graph.getChildren(graph.getPages()[0].id);
  await expect.poll(() => renderer.texts.isNodeFontLoaded(plain)).toBe(true);
  const outline = flattenPath(renderer, plain, graph);
  // Each M starts a contour: one for the outer edge of the letter, one for its eye. A crossing
  // left in would show as another number.
  expect(outline?.toSVGString().match(/M/g)).toHaveLength(2);
  outline?.delete();

  const path = flattenPath(renderer, struck, graph);
  const along = (length: number) => Array.from({ length }, (_, k) => k + 0.5);
  // At x 0.5 the letter itself hasn't begun, so the rows found there belong to the line through
  // it.
  const besideLetter = along(60).filter((y) => path?.contains(0.5, y));
  expect(besideLetter.length).toBeGreaterThan(0);
  // Follows one such row from x 0.5 to 19.5 through the letter. Where line and letter overlap, a
  // fill that cancels doubled areas would leave gaps, and these would be listed here.
  expect(along(20).filter((x) => !path?.contains(x, besideLetter[0]))).toEqual([]);
  path?.delete();
});
