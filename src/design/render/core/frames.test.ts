/*
 * Draws designs onto surfaces of 60 by 60 pixels and checks what they show, mostly whether a
 * renderer that has already drawn one frame gets the next one right after a change. The usual path
 * is to build a graph, draw it, edit it, and draw again with the same renderer. `drawFrame`
 * reduces a surface to a few letters, while two tests compare bytes with those of a renderer that
 * has drawn nothing before. The drawing library is loaded once for all tests, so each test
 * destroys its renderers when it is done.
 */
import { expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import {
  type Effect,
  GeometryBlobWriter,
  type Paint,
  recordGraphChange,
  restoreGraphChange,
  type SceneGraph,
} from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects, readSurface } from '#platform/drawing/testing';
import { createDesign, sketch } from '../testing/sketchLayers';
import { CanvasRenderer } from './CanvasRenderer';
import { renderFrame } from './renderFrame';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
/**
 * Gives the number of living library objects by kind. Calling it before and after some work shows
 * what was not freed in between.
 */
const living = countDrawingObjects(drawing);

const red = [solid(1, 0, 0)];
const blue = [solid(0, 0, 1)];
/**
 * Without blur or spread and straight down by 20, so a layer 20 high at the top of the canvas
 * casts a sharp black square onto the third and fourth rows of a sketch.
 */
const shadow: Effect = {
  type: 'DROP_SHADOW',
  offset: { x: 0, y: 20 },
  radius: 0,
  spread: 0,
  visible: true,
  color: { r: 0, g: 0, b: 0, a: 1 },
};

function createRenderer(): CanvasRenderer {
  const surface = drawing.MakeSurface(60, 60);
  if (!surface) throw new Error('No surface.');
  return new CanvasRenderer(drawing, surface);
}

function drawFrame(renderer: CanvasRenderer, graph: SceneGraph, changes: Partial<EditorState> = {}): string {
  // A white page makes W stand for an empty place. The state is new with each call, so whatever
  // carries over from one frame to the next sits in the renderer or the graph. `changes` come last
  // and win over the defaults.
  const state = { ...createEditorState(graph.getPages()[0].id), pageColor: { r: 1, g: 1, b: 1, a: 1 }, ...changes };
  renderFrame(renderer, state, graph, { width: 60, height: 60, devicePixelRatio: 1 });
  // A letter stands for 10 by 10 pixels, which makes six rows of six: a square 20 wide at x 40
  // gives the BB at the end of a row.
  return sketch(readSurface(drawing, renderer.surface));
}

/** A frame without paint that casts the shadow of its child, a layer below, and one with a pattern of that. */
function createScene() {
  const graph = createDesign([
    {
      type: 'GROUP',
      children: [
        { type: 'FRAME', width: 20, height: 20, effects: [shadow], children: [{ width: 20, height: 20, fills: red }] },
      ],
    },
    { x: 40, width: 20, height: 20, fills: blue },
  ]);
  const [groupId, sourceId] = graph.getPages()[0].childIds;
  const [frameId] = graph.getChildren(groupId).map(({ id }) => id);
  const [childId] = graph.getChildren(frameId).map(({ id }) => id);
  // A solid paint turned into a pattern, which keeps the solid's other fields and takes its look
  // from the blue square.
  const pattern = { ...solid(0, 0, 0), type: 'PATTERN', sourceNodeId: sourceId } as const;
  graph.createNode('RECTANGLE', groupId, { x: 40, y: 40, width: 20, height: 20, fills: [pattern] });
  const collection = graph.createCollection('Colours');
  const green = graph.createVariable('Green', 'COLOR', collection.id, { r: 0, g: 1, b: 0, a: 1 });
  const modeId = graph.createMode(collection.id, 'Dark') ?? '';
  // Adding the variable again under the same id replaces it: green stays in the first mode, and
  // the new mode gets black.
  graph.addVariable({ ...green, valuesByMode: { ...green.valuesByMode, [modeId]: { r: 0, g: 0, b: 0, a: 1 } } });
  // From here on the red child is drawn in the variable's colour, so a G in a picture shows that
  // the variable was looked up.
  graph.bindVariable(childId, 'fills/0/color', green.id);
  return { graph, groupId, frameId, childId, sourceId, green, modeId, collection };
}

type Scene = ReturnType<typeof createScene>;

test.each<[string, (scene: Scene) => void, string]>([
  ['nothing', () => {}, 'GGWWBB GGWWBB KKWWWW KKWWWW WWWWBB WWWWBB'],
  [
    'a layer is moved',
    ({ graph, frameId }) => graph.updateNode(frameId, { x: 20 }),
    'WWGGBB WWGGBB WWKKWW WWKKWW WWWWBB WWWWBB',
  ],
  [
    'a layer is dragged',
    ({ graph, frameId }) => graph.updateNodePositionPreview(frameId, 20, 0),
    'WWGGBB WWGGBB WWKKWW WWKKWW WWWWBB WWWWBB',
  ],
  [
    'a variable changes',
    ({ graph, green }) =>
      graph.addVariable({
        ...green,
        valuesByMode: { [Object.keys(green.valuesByMode)[0]]: { r: 1, g: 0, b: 0, a: 1 } },
      }),
    'RRWWBB RRWWBB KKWWWW KKWWWW WWWWBB WWWWBB',
  ],
  [
    'a group above shows another mode',
    ({ graph, groupId, modeId, collection }) =>
      graph.updateNode(groupId, { variableModes: { [collection.id]: modeId } }),
    'KKWWBB KKWWBB KKWWWW KKWWWW WWWWBB WWWWBB',
  ],
  [
    'a layer comes into a frame with another mode',
    ({ graph, groupId, modeId, collection }) => {
      // Only a parent far above the child carries the mode. Neither the child nor its own group is
      // edited, yet the child has to turn from green to black.
      const variableModes = { [collection.id]: modeId };
      const dark = graph.createNode('GROUP', graph.getPages()[0].id, { variableModes });
      graph.reparentNode(groupId, dark.id);
    },
    'KKWWBB KKWWBB KKWWWW KKWWWW WWWWBB WWWWBB',
  ],
  [
    'the source of a pattern changes',
    ({ graph, sourceId }) => graph.updateNode(sourceId, { fills: red }),
    'GGWWRR GGWWRR KKWWWW KKWWWW WWWWRR WWWWRR',
  ],
  [
    'another layer casts a shadow, too',
    ({ graph, frameId }) => graph.createNode('RECTANGLE', frameId, { x: 20, width: 10, height: 10, fills: red }),
    'GGRWBB GGWWBB KKKWWW KKWWWW WWWWBB WWWWBB',
  ],
  [
    'a layer is deleted',
    ({ graph, childId }) => graph.deleteNode(childId),
    'WWWWBB WWWWBB KKWWWW KKWWWW WWWWBB WWWWBB',
  ],
  [
    'a deletion is taken back',
    ({ graph, frameId }) => {
      // Recording has to begin before the deletion. `finish` then hands over the change, and
      // restoring its 'before' side brings the frame back. No frame is drawn in between, so the
      // picture must equal the first one.
      const finish = recordGraphChange(graph);
      graph.deleteNode(frameId);
      restoreGraphChange(graph, finish(), 'before');
    },
    'GGWWBB GGWWBB KKWWWW KKWWWW WWWWBB WWWWBB',
  ],
])('the canvas shows it when %s', (_, edit, picture) => {
  // Taken before the renderer exists, so that the last line can demand that destroying it frees
  // all that both frames made.
  const before = living();
  const scene = createScene();
  const renderer = createRenderer();
  // The picture of this frame isn't looked at. It is there so that the next frame has something to
  // go on from.
  drawFrame(renderer, scene.graph);
  edit(scene);
  expect(drawFrame(renderer, scene.graph).replaceAll('\n', ' ')).toBe(picture);
  renderer.destroy();
  expect(living()).toEqual(before);
});

test.each<[string, (graph: SceneGraph, id: string) => void]>([
  ['no mask any more', (graph, id) => graph.updateNode(id, { isMask: false })],
  ['hidden', (graph, id) => graph.updateNode(id, { visible: false })],
  ['deleted', (graph, id) => graph.deleteNode(id)],
])('all that a mask hid shows again, far from it, too, when it is %s', (_, edit) => {
  // The mask covers x from -200 to -190, outside the canvas, while the red layer runs from -200 to
  // 60. Masked, nothing of it is in view; unmasked, it fills the canvas. The edit thus touches
  // only a place out of sight, but every pixel has to change.
  const graph = createDesign([
    { x: -200, width: 10, height: 10, fills: blue, isMask: true },
    { x: -200, width: 260, height: 60, fills: red },
  ]);
  const renderer = createRenderer();
  expect(drawFrame(renderer, graph)).toMatch(/^[W\n]+$/);
  edit(graph, graph.getPages()[0].childIds[0]);
  expect(drawFrame(renderer, graph)).toMatch(/^[R\n]+$/);
  renderer.destroy();
});

test('nothing stays of a hidden text that had more lines than fit into its box', () => {
  // At this size the width of 50 leaves room for one letter a line. The seventh line then runs
  // from -380 + 6 × 60 = -20 to 40 and is in view, though the box ends at -360. A renderer that
  // went by the box would leave the letter standing.
  const text = { text: 'A A A A A A A', fontSize: 60, lineHeight: 60, textAutoResize: 'NONE', fills: red } as const;
  const graph = createDesign([{ type: 'TEXT', y: -380, width: 50, height: 20, ...text }]);
  const renderer = createRenderer();
  expect(drawFrame(renderer, graph)).toContain('R');
  graph.updateNode(graph.getPages()[0].childIds[0], { visible: false });
  expect(drawFrame(renderer, graph)).toMatch(/^[W\n]+$/);
  renderer.destroy();
});

test('nothing stays of a part of a boolean shape that is also a mask and gets moved', () => {
  const part = { width: 60, height: 60, fills: red };
  // The first part is a mask that ends up at x -1000. It must not hide the second part, since the
  // next picture is expected to be all red.
  const children = [{ ...part, x: -500, isMask: true }, part];
  const graph = createDesign([{ type: 'BOOLEAN_OPERATION', x: -500, width: 1, height: 1, fills: red, children }]);
  const [shape] = graph.getChildren(graph.getPages()[0].id);
  const renderer = createRenderer();
  // Parts are placed relative to the shape, so -500 + 500 = 0 puts this one right over the canvas.
  // The later 900 puts it at 400, out of view. The shape's own box stays 1 by 1 at -500 all the
  // while.
  graph.updateNode(shape.childIds[1], { x: 500 });
  expect(drawFrame(renderer, graph)).toMatch(/^[R\n]+$/);
  graph.updateNode(shape.childIds[1], { x: 900 });
  expect(drawFrame(renderer, graph)).toMatch(/^[W\n]+$/);
  renderer.destroy();
});

test('a boolean shape of another document with the same ids has its own outline', () => {
  // Each call makes a new graph with the same structure, so an outline kept by id alone would be
  // taken for that of the other graph.
  const designWith = (width: number) =>
    createDesign([{ type: 'BOOLEAN_OPERATION', fills: red, children: [{ width, height: 60, fills: red }] }]);
  const renderer = createRenderer();
  const wide = drawFrame(renderer, designWith(60));
  expect(drawFrame(renderer, designWith(20))).not.toBe(wide);
  // Going back to the first width also shows that the outline of the narrow shape isn't kept for
  // the wide one.
  expect(drawFrame(renderer, designWith(60))).toBe(wide);
  renderer.destroy();
});

test('nothing stays of the shadow that a moved frame had from a layer outside it', () => {
  // The child lies at -800 + 500 = -300, and its shadow falls 300 lower, at 0, where it fills the
  // canvas. Neither the frame nor the child is ever in view, so only the shadow's reach tells
  // which part of the canvas the move changes.
  const far = { ...shadow, offset: { x: 0, y: 300 } };
  const child = { y: 500, width: 60, height: 60, fills: red };
  const graph = createDesign([{ type: 'FRAME', y: -800, width: 10, height: 10, effects: [far], children: [child] }]);
  const renderer = createRenderer();
  expect(drawFrame(renderer, graph)).toMatch(/^[K\n]+$/);
  graph.updateNode(graph.getPages()[0].childIds[0], { x: 900 });
  expect(drawFrame(renderer, graph)).toMatch(/^[W\n]+$/);
  renderer.destroy();
});

test('a layer that can’t be drawn is told once, and all others show', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const none = { x: 0, y: 0 };
  // The segment joins points 0 and 1 of a list without points, which is what makes the layer
  // impossible to draw.
  const broken = { vertices: [], segments: [{ start: 0, end: 1, tangentStart: none, tangentEnd: none }], regions: [] };
  const graph = createDesign([
    { type: 'GROUP', opacity: 0.5, children: [{ type: 'VECTOR', vectorNetwork: broken, fills: red }] },
    { width: 20, height: 10, fills: blue },
  ]);
  const renderer = createRenderer();
  drawFrame(renderer, graph);
  // Widens the healthy layer so that a second frame has something to draw. The warning must still
  // have come only once after both frames.
  graph.updateNode(graph.getPages()[0].childIds[1], { width: 30 });
  expect(drawFrame(renderer, graph).split('\n')[0]).toBe('BBBWWW');
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
  renderer.destroy();
});

test.each([
  ['', Number.POSITIVE_INFINITY],
  [', also where one surface fits beside the canvas', 1],
  [', also where none does', 0],
])('frames that go on from the one before look like new ones, whatever moves or changes%s', (_, room) => {
  const { graph, frameId, sourceId, groupId } = createScene();
  const renderer = createRenderer();
  // Bound before the method is replaced, or the replacement would call itself.
  const makeSurface = renderer.surface.makeSurface.bind(renderer.surface);
  let made = 0;
  renderer.surface.makeSurface = (info) => {
    // Counts first, then refuses: with a room of 1 the first call gets a surface and the second
    // throws, with 0 the first one throws already, and with infinity none does.
    if (made++ >= room) throw new Error('No memory.');
    return makeSurface(info);
  };
  // Changed in place by the steps and handed to both renderers, so each step starts from the view
  // that the one before it left.
  const view = { panX: 0, panY: 0, zoom: 1 };
  // The steps add up and a frame is drawn after each. They mix moves of the view, also by broken
  // pixels and out of sight and back, with edits of the graph.
  const steps: (() => void)[] = [
    () => Object.assign(view, { panX: 7, panY: -3 }),
    () => graph.updateNode(sourceId, { x: 5, rotation: 30 }),
    () => Object.assign(view, { panX: -20.4, panY: 11.3 }),
    () => graph.updateNodePositionPreview(frameId, 15, 4),
    () => graph.reorderChild(groupId, graph.getPages()[0].id, 2),
    () => Object.assign(view, { zoom: 1.7 }),
    () => {
      // View and graph change in the same frame here, so what is moved along also has to be partly
      // drawn anew.
      view.panX += 9;
      graph.updateNode(groupId, { opacity: 0.5 });
    },
    () => graph.deleteNode(sourceId),
    () => Object.assign(view, { panX: 300 }),
    () => Object.assign(view, { panX: 0 }),
  ];
  for (const [k, step] of steps.entries()) {
    step();
    // Has no earlier frame to go on from, so it draws everything and sets the measure for the
    // renderer that has lived through all steps.
    const fresh = createRenderer();
    drawFrame(fresh, graph, view);
    drawFrame(renderer, graph, view);
    // Compared byte by byte, where a difference of up to 64 of 255 passes. The index -1 means that
    // no byte is further off, and the step's number beside it tells which step failed.
    const [expected, shown] = [fresh, renderer].map(({ surface }) => readSurface(drawing, surface).bytes);
    // Slanted edges are smoothed a little differently where only a part is drawn.
    expect([k, shown.findIndex((value, index) => Math.abs(value - expected[index]) > 64)]).toEqual([k, -1]);
    fresh.destroy();
  }
  renderer.destroy();
});

test('glass shows what lies behind it, and nothing of itself, wherever the view moves and whatever moves behind it', () => {
  // The stripes run from -100 to 290 and so pass both edges of the canvas at every pan used below.
  // A blur at the edge therefore needs colours from outside the view.
  const stripes = Array.from({ length: 20 }, (_, k) => ({ x: k * 20 - 100, width: 10, height: 60, fills: red }));
  const blur: Effect = { ...shadow, type: 'BACKGROUND_BLUR', radius: 12 };
  const graph = createDesign([
    ...stripes,
    { x: -80, y: 10, width: 300, height: 40, fills: [{ ...solid(1, 1, 1), opacity: 0.2 }], effects: [blur] },
    { x: -80, y: 25, width: 300, height: 10, fills: blue },
  ]);
  const renderer = createRenderer();
  // The ninth stripe, at x 60: just beyond the right edge without a pan, but in view from 48 to 58
  // with a pan of -12.
  const [moved] = graph.getPages()[0].childIds.slice(8);
  // The second 30 in a row gives a frame in which neither the view nor the stripe moves. The blue
  // bar in front of the glass must not get into the blur in any of them.
  for (const panX of [0, -5, -12, 30, 30, 0]) {
    graph.updateNode(moved, { y: panX });
    const fresh = createRenderer();
    drawFrame(fresh, graph, { panX });
    drawFrame(renderer, graph, { panX });
    const [expected, shown] = [fresh, renderer].map(({ surface }) => readSurface(drawing, surface).bytes);
    expect(shown.findIndex((value, index) => Math.abs(value - expected[index]) > 2)).toBe(-1);
    fresh.destroy();
  }
  renderer.destroy();
});

test('among very many layers each change shows, and nothing stays of deleted ones', () => {
  const graph = createDesign(Array.from({ length: 250 }, () => ({ width: 10, height: 10, fills: red })));
  const [page] = graph.getPages();
  const renderer = createRenderer();
  const firstRow = () => drawFrame(renderer, graph).split('\n')[0];
  expect(firstRow()).toBe('RWWWWW');
  // One layer out of a pile of 250 at the same place, so the red square at the left stays when it
  // leaves.
  graph.updateNode(page.childIds[120], { x: 20, fills: blue });
  expect(firstRow()).toBe('RWBWWW');
  graph.updateNodePositionPreview(page.childIds[120], 30, 0);
  expect(firstRow()).toBe('RWWBWW');
  // Index 0 is the bottom of the page. The top layer then comes to the same place at x 30, and its
  // red has to cover the blue.
  graph.reorderChild(page.childIds[120], page.id, 0);
  graph.updateNode(page.childIds[249], { x: 30 });
  expect(firstRow()).toBe('RWWRWW');
  const count = () => Object.values(living()).reduce((sum, kind) => sum + kind, 0);
  const before = count();
  // Makes and deletes 20 × 50 groups with a rectangle in each, 2000 layers in all. If only one
  // object stayed for each, the limit of 700 below would be passed by far.
  for (let round = 0; round < 20; round++) {
    const groups = Array.from({ length: 50 }, () => graph.createNode('GROUP', page.id, {}).id);
    for (const id of groups) graph.createNode('RECTANGLE', id, { x: 50, width: 10, height: 10, fills: blue });
    expect(firstRow()).toBe('RWWRWB');
    // No frame follows within the round, so the next one sees these deletions together with the
    // new groups.
    for (const id of groups) graph.deleteNode(id);
  }
  expect(firstRow()).toBe('RWWRWW');
  expect(count() - before).toBeLessThan(700);
  renderer.destroy();
});

/** A text whose file has one letter, a square from 30 to 50 pixels. */
function textOfFile(fills: readonly Paint[]) {
  // A square of one unit, which the font size of 20 makes 20 pixels wide. The text itself is a
  // full stop, so a square can only come from the file.
  const letter = new GeometryBlobWriter();
  letter.moveTo(0, 0);
  for (const [x, y] of [
    [1, 0],
    [1, 1],
    [0, 1],
  ])
    letter.lineTo(x, y);
  const derivedTextGlyphs = [{ commandsBlob: letter.toBlob(), x: 30, y: 40, fontSize: 20, firstCharacter: 0 }];
  return createDesign([{ type: 'TEXT', text: '.', width: 60, height: 60, fills, derivedTextGlyphs }]);
}

test('the letters of a file show a gradient that runs over the whole text', () => {
  const [from, to] = [red[0], blue[0]].map(({ color }) => color);
  // Both stops lie at the same position, which gives a hard edge at 60 × 2/3 = 40. The letter from
  // 30 to 50 is thus red in its left half and blue in its right. A gradient fitted to the letter
  // alone would change colour elsewhere.
  const gradientStops = [from, to].map((color) => ({ color, position: 2 / 3 }));
  const gradientTransform = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
  const renderer = createRenderer();
  const graph = textOfFile([{ ...red[0], type: 'GRADIENT_LINEAR', gradientStops, gradientTransform }]);
  expect(drawFrame(renderer, graph)).toContain('WWWRBW');
  renderer.destroy();
});

test('a text shows the letters of its file until somebody types in it, and again when nothing was typed', () => {
  const graph = textOfFile(red);
  const renderer = createRenderer();
  const [id] = graph.getPages()[0].childIds;
  // The same renderer draws all three, so it has to leave the file's letters and come back to
  // them.
  const frames = [null, id, null].map((editingTextId) => drawFrame(renderer, graph, { editingTextId }));
  expect(frames.map((frame) => frame.includes('RR'))).toEqual([true, false, true]);
  renderer.destroy();
});

test('a canvas without a graphics card can get another size as often as it likes', () => {
  const renderer = createRenderer();
  // Together they would be twice as large as all that the drawing library can have.
  for (let k = 0; k < 40; k++) {
    // At four bytes a pixel this takes 100 million bytes, or 4 billion for all 40. The loop gets
    // to its end only if replaced surfaces are freed on the way.
    const surface = drawing.MakeSurface(5000, 5000);
    if (!surface) throw new Error(`No surface ${k}.`);
    renderer.replaceSurface(surface);
  }
  renderer.destroy();
});
