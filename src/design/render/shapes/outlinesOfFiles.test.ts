/*
 * Builds design files in memory whose records carry outlines of their own, reads them, and
 * compares what is drawn with small pictures in letters. A picture has six rows of six letters for
 * 60 by 60 units, so each letter stands for a square of 10. The outlines often differ on purpose
 * from what the node's own geometry would give, which shows which of the two was drawn. Edits and
 * a round of saving and reading then show whether the right one is kept.
 */
import { expect, test } from 'vitest';
import { createGraphPreview } from '#design/editor';
import { computeContentBounds, type Fig, renderNodesToSVG, serializeDesign } from '#design/formats';
import {
  createFigFile,
  createFigRecords,
  decodeFigFile,
  encodeVectorNetworkBlob,
  layer,
  readDesign,
} from '#design/formats/testing';
import { GeometryBlobWriter, type SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { drawDesign, sketch } from '../testing/sketchLayers';

const drawing = await loadDrawingLibrary();
await loadLayoutEngine();

const none = { x: 0, y: 0 };
/**
 * Leaves everything in place; records overwrite `m02` and `m12` to move themselves right and down.
 */
const place = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
const black: Fig.NodeChange = {
  strokePaints: [{ type: 'SOLID', color: { r: 0, g: 0, b: 0, a: 1 }, opacity: 1, visible: true }],
};

/** Files have the stroke beside its path. */
const outline = new GeometryBlobWriter();
// Runs from y 0 up to -20, so it lies wholly above the line it belongs to, not around it.
outline.moveTo(0, 0);
for (const [x, y] of [
  [40, 0],
  [40, -20],
  [0, -20],
])
  outline.lineTo(x, y);
outline.close();

/**
 * `commandsBlob` is an index into the list of blobs given to `createFigFile`. Moved by (10, 40),
 * the outline covers x 10 to 50 and y 20 to 40, which is the third and fourth row of the picture.
 */
const line = layer('LINE', 5, 1, {
  ...black,
  name: 'Line',
  size: { x: 40, y: 0 },
  transform: { ...place, m02: 10, m12: 40 },
  strokeWeight: 20,
  strokeGeometry: [{ windingRule: 'NONZERO', commandsBlob: 0 }],
});

/** Around three sides of a box, and open below. */
const network = encodeVectorNetworkBlob(
  {
    vertices: [
      { x: 0, y: 40 },
      { x: 0, y: 0 },
      { x: 40, y: 0 },
      { x: 40, y: 40 },
    ],
    segments: [0, 1, 2].map((start) => ({ start, end: start + 1, tangentStart: none, tangentEnd: none })),
    regions: [],
  },
  () => 0,
);

const picture = (graph: SceneGraph) => sketch(drawDesign(drawing, graph, 60, 60));

test('a line of a file lies where its outline does, also once it is longer and thicker, and saved', async () => {
  const { graph } = readDesign(createFigFile(createFigRecords(line), {}, [outline.toBlob()]));
  const { id, strokes } = layerNamed(graph, graph.rootId, 'Line');
  expect(picture(graph)).toBe('......\n......\n.KKKK.\n.KKKK.\n......\n......');
  expect(computeContentBounds(graph, [id])).toEqual({ minX: 10, minY: 20, maxX: 50, maxY: 40 });
  // The lower edge stays at y 40 while the stroke grows upwards: 30 thick, it reaches from 10 to
  // 40, and 50 long, from x 10 to 60.
  graph.updateNode(id, { width: 50, strokes: strokes.map((stroke) => ({ ...stroke, weight: 30 })) });
  const edited = '......\n.KKKKK\n.KKKKK\n.KKKKK\n......\n......';
  expect(picture(graph)).toBe(edited);
  const saved = readDesign(await serializeDesign(graph)).graph;
  expect(picture(saved)).toBe(edited);
  const [path] = layerNamed(saved, saved.rootId, 'Line').strokeGeometry;
  // An equal length means that the saved outline again has as many commands as a plain rectangle.
  expect(path.commandsBlob).toHaveLength(outline.toBlob().length);
  // `strokes` still holds the weight from the file, 20, so the middle of the stroke lies at y -10.
  // The round caps reach out by 10, which is why the line is drawn from 10 to 40 instead of 0 to
  // 50.
  const round = strokes.map((stroke) => ({ ...stroke, cap: 'ROUND' as const }));
  graph.updateNode(id, { strokes: round });
  expect(renderNodesToSVG(graph, [id])).toMatch(/x1="10" y1="-10" x2="40" y2="-10"/);
});

test('a note of another program shows its words, stays a note in the saved file, and can be recoloured', async () => {
  const box = (x: number, y: number, size: number): Fig.NodeChange => ({
    size: { x: size, y: size },
    transform: { ...place, m02: x, m12: y },
  });
  const square = (size: number) => {
    const path = new GeometryBlobWriter();
    path.moveTo(0, 0);
    path.lineTo(size, 0);
    path.lineTo(size, size);
    path.lineTo(0, size);
    path.close();
    return path.toBlob();
  };
  // The glyph is the unit square, ten times as large by its font size. Glyphs count upwards from
  // their baseline at y 10, so it fills y 0 to 10 of the text. With the text at (10, 10) in a note
  // at (10, 10), that is the one K in the third row and column.
  const glyphs = [{ commandsBlob: 1, position: { x: 0, y: 10 }, fontSize: 10, firstCharacter: 0 }];
  const textData = { characters: 'I', layoutSize: { x: 20, y: 20 }, glyphs };
  const colour = (r: number): Fig.Paint[] => [{ type: 'SOLID', color: { r, g: 0, b: 0, a: 1 } }];
  // The same two paths name the parts in both lists below: one list has their places and outlines,
  // the other their paints.
  const [first, second] = [0, 1].map((part) => ({ guidPath: { guids: [{ sessionID: 40000000, localID: part }] } }));
  const note = layer('STICKY', 5, 1, {
    name: 'Note',
    ...box(10, 10, 40),
    derivedImmutableFrameData: {
      overrides: [
        { ...first, ...box(0, 0, 40), fillGeometry: [{ windingRule: 'NONZERO', commandsBlob: 0 }] },
        { ...second, ...box(10, 10, 20), textData },
      ],
    },
    nodeGenerationData: {
      overrides: [
        { ...first, fillPaints: colour(1) },
        { ...second, fillPaints: colour(0) },
      ],
    },
  });
  const { graph } = readDesign(createFigFile(createFigRecords(note), {}, [square(40), square(1)]));
  const red = '......\n.RRRR.\n.RKRR.\n.RRRR.\n.RRRR.\n......';
  expect(picture(graph)).toBe(red);
  const file = await serializeDesign(graph);
  const { graph: saved } = readDesign(file);
  expect(picture(saved)).toBe(red);
  // The picture alone couldn't tell whether the note was saved as some other kind of layer.
  const isNote = expect.objectContaining({ name: 'Note', type: 'STICKY' });
  expect(decodeFigFile(file)).toMatchObject({ nodeChanges: expect.arrayContaining([isNote]) });
  const { id, fills } = layerNamed(saved, saved.rootId, 'Note');
  // Only the background changes its colour. The letter stays black, so replacing R by B gives the
  // whole picture expected.
  saved.updateNode(id, { fills: fills.map((fill) => ({ ...fill, color: { r: 0, g: 0, b: 1, a: 1 } })) });
  expect(picture(saved)).toBe(red.replaceAll('R', 'B'));
  expect(picture(readDesign(await serializeDesign(saved)).graph)).toBe(red.replaceAll('R', 'B'));
});

test('a stroke inside a closed path of a file can be made thinner and thicker, also once it was saved', async () => {
  // The remainder leads the last segment from vertex 3 back to 0, which closes the path around its
  // one region.
  const square = encodeVectorNetworkBlob(
    {
      vertices: [
        { x: 0, y: 0 },
        { x: 50, y: 0 },
        { x: 50, y: 50 },
        { x: 0, y: 50 },
      ],
      segments: [0, 1, 2, 3].map((start) => ({ start, end: (start + 1) % 4, tangentStart: none, tangentEnd: none })),
      regions: [{ windingRule: 'NONZERO', loops: [[0, 1, 2, 3]] }],
    },
    () => 0,
  );
  // Covers only the top side of the square, unlike a real stroke around it, so the pictures tell
  // the stored outline from one worked out anew.
  const stored = new GeometryBlobWriter();
  stored.moveTo(0, 0);
  for (const [x, y] of [
    [50, 0],
    [50, 10],
    [0, 10],
  ])
    stored.lineTo(x, y);
  stored.close();
  // The network is the first blob and the stroke the second, in the order in which `createFigFile`
  // gets them.
  const record = layer('VECTOR', 5, 1, {
    ...black,
    name: 'Path',
    size: { x: 50, y: 50 },
    transform: place,
    strokeWeight: 10,
    strokeAlign: 'INSIDE',
    strokeGeometry: [{ windingRule: 'NONZERO', commandsBlob: 1 }],
    vectorData: { vectorNetworkBlob: 0, normalizedSize: { x: 50, y: 50 } },
  });
  const { graph } = readDesign(createFigFile(createFigRecords(record), {}, [square, stored.toBlob()]));
  const { id, strokes } = layerNamed(graph, graph.rootId, 'Path');
  expect(picture(graph)).toBe('KKKKK.\n......\n......\n......\n......\n......');
  // A new weight makes the stored outline outdated, and the stroke now has to come from the
  // network, on four sides.
  graph.updateNode(id, { strokes: strokes.map((stroke) => ({ ...stroke, weight: 9 })) });
  const ring = 'KKKKK.\nK...K.\nK...K.\nK...K.\nKKKKK.\n......';
  expect(picture(graph)).toBe(ring);
  expect(picture(readDesign(await serializeDesign(graph)).graph)).toBe(ring);
});

test('an open path of a file has no area, whatever fill it gets, also once it is thicker, and saved', async () => {
  // The red fill would show at once if the space between the three lines counted as an area.
  const record = layer('VECTOR', 5, 1, {
    ...black,
    name: 'Path',
    size: { x: 40, y: 40 },
    transform: { ...place, m02: 5, m12: 5 },
    fillPaints: [{ type: 'SOLID', color: { r: 1, g: 0, b: 0, a: 1 }, opacity: 1, visible: true }],
    strokeWeight: 10,
    fillGeometry: [],
    vectorData: { vectorNetworkBlob: 0, normalizedSize: { x: 40, y: 40 } },
  });
  const { graph } = readDesign(createFigFile(createFigRecords(record), {}, [network]));
  const { id, strokes } = layerNamed(graph, graph.rootId, 'Path');
  // The lines run along y 5, x 5 and x 45, through the middle of their squares, so a weight of 8
  // and one of 9 give the same picture.
  const open = 'KKKKK.\nK...K.\nK...K.\nK...K.\n......\n......';
  for (const weight of [8, 9]) {
    graph.updateNode(id, { strokes: strokes.map((stroke) => ({ ...stroke, weight })) });
    const saved = readDesign(await serializeDesign(graph)).graph;
    for (const design of [graph, saved]) {
      expect(picture(design)).toBe(open);
      expect(renderNodesToSVG(design, [layerNamed(design, design.rootId, 'Path').id])).not.toContain('#F00');
    }
  }
});

test('the stroke of a text follows its letters once these change, whatever outline the file has of it', () => {
  // The stored outline is a plain bar that looks nothing like an A, so the first picture can only
  // come from the file.
  const record = layer('TEXT', 5, 1, {
    ...black,
    name: 'Text',
    size: { x: 40, y: 20 },
    transform: { ...place, m02: 10, m12: 40 },
    textData: { characters: 'A' },
    strokeGeometry: [{ windingRule: 'NONZERO', commandsBlob: 0 }],
  });
  const { graph } = readDesign(createFigFile(createFigRecords(record), {}, [outline.toBlob()]));
  expect(picture(graph)).toBe('......\n......\n.KKKK.\n.KKKK.\n......\n......');
  // A space has no outline, so whatever is still drawn would be left over from the file.
  graph.updateNode(layerNamed(graph, graph.rootId, 'Text').id, { text: ' ' });
  expect(picture(graph)).toBe('......\n......\n......\n......\n......\n......');
});

test('a boolean shape shows the outline of its file until a part of it is moved, and then that part, also while a hand moves it, and saved', async () => {
  // Fills, unlike the `black` outside, which is a record with stroke paints.
  const black = [{ type: 'SOLID' as const, color: { r: 0, g: 0, b: 0, a: 1 }, opacity: 1, visible: true }];
  const shape = layer('BOOLEAN_OPERATION', 5, 1, {
    name: 'Shape',
    size: { x: 40, y: 20 },
    transform: { ...place, m02: 10, m12: 40 },
    fillPaints: black,
    fillGeometry: [{ windingRule: 'NONZERO', commandsBlob: 0 }],
  });
  // Lies in the shape, whose number 5 it names as its parent. It covers rows five and six, while
  // the stored outline covers the two above, so the pictures can't be mixed up.
  const part = layer('ROUNDED_RECTANGLE', 6, 5, {
    name: 'Part',
    size: { x: 20, y: 20 },
    transform: place,
    fillPaints: black,
  });
  const { graph } = readDesign(createFigFile(createFigRecords(shape, part), {}, [outline.toBlob()]));
  const idOf = (name: string) => layerNamed(graph, graph.rootId, name).id;
  const asInFile = '......\n......\n.KKKK.\n.KKKK.\n......\n......';
  // Sets only what is already so. Such an update must not cost the shape its stored outline.
  graph.updateNode(idOf('Shape'), { name: 'Shape', opacity: 1, x: 10 });
  expect(picture(graph)).toBe(asInFile);
  const moved = '......\n......\n......\n......\n..KK..\n..KK..';
  const preview = createGraphPreview(graph);
  // The part goes from x 10 to 20 on the page, so it covers the third and fourth column. Reverting
  // has to bring back the stored outline as well as the place of the part.
  preview.run(() => graph.updateNode(idOf('Part'), { x: 10 }));
  expect(picture(graph)).toBe(moved);
  preview.revert();
  expect(picture(graph)).toBe(asInFile);
  // The same move, now for good, must look as it did in the preview and also after saving.
  graph.updateNode(idOf('Part'), { x: 10 });
  expect(picture(graph)).toBe(moved);
  expect(picture(readDesign(await serializeDesign(graph)).graph)).toBe(moved);
});
