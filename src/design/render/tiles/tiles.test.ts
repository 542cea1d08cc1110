/*
 * Holds the pixels of a canvas that is drawn in pieces against those of a fresh renderer that has
 * nothing kept from before. Random walks change one board and one view step by step, while a
 * single renderer lives through all of them, so that whatever it kept too long shows as a
 * difference. A frame during the walk may be soft, which is why means of blocks are compared
 * there, and only a canvas at rest is compared value by value. The clock is a counter that each
 * reading moves on, so time budgets end after the same number of steps in every run. Counts of
 * living drawing objects before and after show whether anything was left undeleted.
 */
import type { Surface } from 'canvaskit-wasm';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import { type Effect, listenToTraces, type SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects, readSurface } from '#platform/drawing/testing';
import { type Chance, createChance } from '#platform/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderFrame } from '../core/renderFrame';
import { createDesign, type TestLayer } from '../testing/sketchLayers';
import { backingMargins } from './SceneBacking';
import { SceneTiles } from './SceneTiles';
import { tileLevelForScale, tilesCovering } from './tileGrid';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
const living = countDrawingObjects(drawing);

/** Each look at the clock takes a while, so that work comes to its end after some steps, however fast the machine is. */
let now = 0;
// SceneTiles reads the clock nine times between the begin of a tile and its duration. At 0.4 a
// reading that makes at least 3.6 of its 5 milliseconds, so a second tile has to wait for the next
// frame and work in many small portions gets tested.
beforeEach(() => {
  now = 1000;
  vi.spyOn(performance, 'now').mockImplementation(() => (now += 0.4));
});
afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * Both have to be multiples of 20, the side of the squares in largestBlockDifference, which then
 * come to 30 by 20.
 */
const [width, height] = [600, 400];

/**
 * Without arguments this makes the renderer that the others are measured against.
 */
function createRenderer(layer: CanvasRenderer['layer'] = 'full', isTiled = false): CanvasRenderer {
  const surface = drawing.MakeSurface(width, height);
  if (!surface) throw new Error('No surface.');
  return Object.assign(new CanvasRenderer(drawing, surface), { layer, isTiled });
}

function drawFrame(renderer: CanvasRenderer, graph: SceneGraph, changes: Partial<EditorState> = {}): Uint8Array {
  // While the design is played, nothing lies over it.
  const play = { revision: 1 };
  // The changes come last, so a test can override any of these, even `play`.
  const state = { ...createEditorState(graph.getPages()[0].id), showRulers: false, play, ...changes };
  renderFrame(renderer, state, graph, { width, height, devicePixelRatio: 1 });
  return readSurface(drawing, renderer.surface).bytes;
}

/** Draws as often as the canvas asks for it. */
function comeToRest(renderer: CanvasRenderer, graph: SceneGraph, changes: Partial<EditorState>): Uint8Array {
  // Waiting costs no real time, since the clock jumps to the moment the next frame is due, but
  // never back. The limit turns a canvas that keeps asking for frames into a failure instead of a
  // hanging test.
  for (let frames = 0; frames < 1000; frames++) {
    const pixels = drawFrame(renderer, graph, changes);
    const { nextFrameAt } = renderer.sceneLayer;
    if (nextFrameAt === null) return pixels;
    now = Math.max(now, nextFrameAt);
  }
  throw new Error('It never rests.');
}

// With steps of 0.25, a scale of 1.01 is 4.04 steps, rounded up to 5, thus 1.25. Below one step
// the level is halved instead: 0.1 needs two halvings, which gives 0.0625. For 0.001 eight would
// be needed, but the level stops at a sixteenth of a step. Zero and NaN fall back to 1.
test.each([
  [0.3, 0.5],
  [1, 1],
  [1.01, 1.25],
  [2, 2],
  [0.25, 0.25],
  [0.2, 0.125],
  [0.125, 0.125],
  [0.1, 0.0625],
  [0.001, 0.015625],
  [0, 1],
  [Number.NaN, 1],
])('at a scale of %f, tiles have the level %f', (scale, level) => expect(tileLevelForScale(scale)).toBe(level));

// An edge at 256 ends just where column 1 begins, so that column is left out, while a start at -1
// already needs column -1. The height of 300 reaches into a second row.
test('tiles cover a view row by row, without those that only touch it', () => {
  const columns = (minX: number) => tilesCovering({ minX, minY: 0, maxX: 256, maxY: 300 }, 1).map(({ x, y }) => [x, y]);
  expect([columns(0), columns(-1)]).toEqual([
    [
      [0, 0],
      [0, 1],
    ],
    [
      [-1, 0],
      [0, 0],
      [-1, 1],
      [0, 1],
    ],
  ]);
});

test('the picture below the tiles reaches as far around the view as there is room', () => {
  expect([backingMargins(3840, 2160), backingMargins(800, 600)]).toEqual([
    [746, 419],
    [800, 600],
  ]);
});

/**
 * The blurs of the board are made from it too, with only the type replaced, so they share its
 * radius of 12.
 */
const shadow: Effect = {
  type: 'DROP_SHADOW',
  offset: { x: 4, y: 8 },
  radius: 12,
  spread: 0,
  visible: true,
  color: { r: 0, g: 0, b: 0, a: 0.5 },
};

/** A large frame, a faint group, a mask, a blurred ellipse, a text and a pane of glass over them. */
function createBoard(chance: Chance): SceneGraph {
  // A function, since each call has to take new numbers from the chance.
  const color = () => [solid(chance.whole(0, 4) / 4, chance.whole(0, 4) / 4, chance.whole(0, 4) / 4)];
  const boxes = (count: number, size: number): TestLayer[] =>
    Array.from({ length: count }, () => ({
      x: chance.whole(0, size),
      y: chance.whole(0, size),
      width: chance.whole(10, 90),
      height: chance.whole(10, 90),
      cornerRadius: chance.pick([0, 8]),
      fills: color(),
      effects: chance.pick([[], [], [shadow]]),
    }));
  // The colour is picked once here, so all three frames made from this one have the same.
  const frame = { type: 'FRAME', width: 500, height: 500, clipsContent: true, fills: color() } as const;
  // The pane of glass spans x from 350 to 750, thus over both large frames and the gap between
  // them. A change below it has to show through its blur as well.
  return createDesign([
    { ...frame, children: boxes(40, 450) },
    { ...frame, x: 560, children: [{ ...frame, x: 20, y: 20, children: boxes(40, 450) }, ...boxes(5, 450)] },
    { type: 'GROUP', y: 520, opacity: 0.5, children: boxes(8, 300) },
    {
      type: 'GROUP',
      x: 560,
      y: 560,
      children: [{ width: 200, height: 90, fills: color(), isMask: true }, ...boxes(5, 200)],
    },
    {
      type: 'ELLIPSE',
      x: 300,
      y: 600,
      width: 200,
      height: 120,
      fills: color(),
      effects: [{ ...shadow, type: 'LAYER_BLUR' }],
    },
    { type: 'TEXT', x: 20, y: -90, width: 400, height: 60, text: 'Tiles ЖЩ', fontSize: 50, fills: color() },
    {
      x: 350,
      y: 300,
      width: 400,
      height: 300,
      fills: [{ ...solid(1, 1, 1), opacity: 0.2 }],
      effects: [{ ...shadow, type: 'BACKGROUND_BLUR' }],
    },
  ]);
}

/**
 * A step changes either the graph or the view, and the view in place, so that the steps add up.
 */
type Step = (chance: Chance, graph: SceneGraph, view: { panX: number; panY: number; zoom: number }) => void;

const anyLayer = (chance: Chance, graph: SceneGraph) =>
  chance.pick(
    graph
      .flattenTree(graph.getPages()[0].id)
      .map(({ node }) => node)
      .filter(({ type }) => type !== 'CANVAS'),
  );

/**
 * Steps are picked by their keys, so adding, removing or reordering one changes the walk that a
 * seed stands for.
 */
const steps: Record<string, Step> = {
  pan: (chance, _, view) =>
    Object.assign(view, { panX: view.panX + chance.whole(-300, 300), panY: view.panY + chance.whole(-200, 200) }),
  // The factors lead to scales between two tile levels, such as 0.8, where tiles of level 1 are
  // drawn smaller.
  zoom: (chance, _, view) =>
    Object.assign(view, { zoom: Math.min(2, Math.max(0.25, view.zoom * chance.pick([0.5, 0.8, 1.25, 2]))) }),
  // These scales are levels themselves, so tiles are shown pixel for pixel.
  level: (chance, _, view) => Object.assign(view, { zoom: chance.pick([0.5, 1, 1.5]) }),
  move: (chance, graph) => graph.updateNode(anyLayer(chance, graph).id, { x: chance.whole(0, 400) }),
  drag: (chance, graph) =>
    graph.updateNodePositionPreview(anyLayer(chance, graph).id, chance.whole(0, 400), chance.whole(0, 400)),
  colour: (chance, graph) => graph.updateNode(anyLayer(chance, graph).id, { fills: [solid(chance.whole(0, 1), 0, 1)] }),
  // True is listed twice, so that hidden layers tend to come back and the board doesn't empty over
  // a long walk.
  hide: (chance, graph) => graph.updateNode(anyLayer(chance, graph).id, { visible: chance.pick([true, true, false]) }),
  turn: (chance, graph) => graph.updateNode(anyLayer(chance, graph).id, { rotation: chance.pick([0, 30]) }),
  fade: (chance, graph) => graph.updateNode(anyLayer(chance, graph).id, { opacity: chance.pick([1, 0.5]) }),
  add: (chance, graph) =>
    graph.createNode('RECTANGLE', anyLayer(chance, graph).parentId ?? '', {
      x: 50,
      width: 80,
      height: 80,
      fills: [solid(1, 0, 0)],
    }),
  raise: (chance, graph) => {
    const { id, parentId } = anyLayer(chance, graph);
    graph.reorderChild(id, parentId ?? '', 0);
  },
};

/**
 * A failure tells its seed and step. To see it again, set the same WALK_SEED and a WALK_STEPS
 * above that step: step 70 needs at least 71.
 */
const seed = Number(process.env.WALK_SEED ?? 1);
const length = Number(process.env.WALK_STEPS ?? 40);

test.each([
  ['tiles', 'scene', true],
  ['one large picture', 'scene', false],
  ['the frame before', 'full', false],
] as const)(
  'a canvas drawn from %s shows at every moment what the design says, and the very same once it rests',
  (_, layer, isTiled) => {
    // Counted before the first renderer is made and again after the last is destroyed; the two
    // have to be equal.
    const before = living();
    const chance = createChance(seed);
    const graph = createBoard(chance);
    const renderer = createRenderer(layer, isTiled);
    const view = { panX: 20, panY: 20, zoom: 1 };
    const log: string[] = [];
    for (let step = 0; step < length; step++) {
      const name = chance.pick(Object.keys(steps));
      log.push(name);
      steps[name](chance, graph, view);
      // About a third of the frames are drawn as if in the middle of a zoom. The expected picture
      // gets no navigation at all, as the phase may change the sharpness but not the content.
      const navigation = { phase: chance.pick(['idle', 'idle', 'zoom'] as const), generation: step, lastInputAt: 0 };
      const moving = drawFrame(renderer, graph, { ...view, navigation });
      const plain = createRenderer();
      const expected = drawFrame(plain, graph, view);
      plain.destroy();
      const told = `WALK_SEED=${seed}, step ${step}, after ${log.slice(-6).join(', ')} at ${JSON.stringify(view)}`;
      expect(largestBlockDifference(moving, expected), told).toBeLessThan(60);
      // About half of the steps go on without rest, so that the next change meets a renderer with
      // work still open.
      if (chance.pick([true, false])) continue;
      const resting = comeToRest(renderer, graph, view);
      expect(strayPixels(resting, expected), told).toBeLessThan(100);
    }
    renderer.destroy();
    expect(living()).toEqual(before);
  },
);

test('tiles stay for views that come again, and an edit throws away only those where it shows', () => {
  // Eight columns by five rows. The frame starts at -1000, so the first box lies at the origin of
  // the page.
  const boxes = Array.from({ length: 40 }, (_, k) => ({
    x: 1000 + 50 * (k % 8),
    y: 1000 + 90 * Math.floor(k / 8),
    width: 20,
    height: 20,
  }));
  const frame = { type: 'FRAME', x: -1000, y: -1000, width: 3000, height: 3000 } as const;
  const graph = createDesign([{ ...frame, children: boxes }]);
  const renderer = createRenderer('scene', true);
  const view = { panX: 0, panY: 0, zoom: 1 };
  let tiles = 0;
  // Adds up the tiles of all frames until the canvas rests. It has to be ended, or it would go on
  // listening during later tests.
  const end = listenToTraces(({ detail }) => {
    if (detail.layer === 'tiled-scheduler') tiles += Number(detail.interruptibleCompleted);
  });
  const drawnTiles = (changes: Partial<EditorState> = {}) => {
    tiles = 0;
    comeToRest(renderer, graph, { ...view, ...changes });
    return tiles;
  };
  // Three by two in view, and one more on each side.
  expect([drawnTiles(), drawnTiles({ zoom: 0.5 }), drawnTiles()]).toEqual([20, 20, 0]);
  const [box] = graph.getChildren(graph.getPages()[0].childIds[0]);
  // The box leaves the origin, a corner that four tiles share, and those are the four drawn again.
  // Its new place at 1100 is beyond the kept tiles, which end at 1024 across and 768 down.
  graph.updateNode(box.id, { x: box.x + 1100, y: box.y + 1100 });
  expect(drawnTiles()).toBe(4);
  graph.updateNode(box.id, { x: box.x + 10 });
  tiles = 0;
  // A single frame, because a view in motion must not spend time on tiles.
  drawFrame(renderer, graph, { ...view, navigation: { phase: 'pan', generation: 1, lastInputAt: 0 } });
  expect(tiles).toBe(0);
  end();
  renderer.destroy();
});

test.each([
  ['one large picture, but not for two', 1],
  ['none', 0],
])('where there is room for %s, the canvas gets sharp all the same', (_, room) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const before = living();
  const graph = createBoard(createChance(1));
  const renderer = createRenderer('scene');
  const { surface } = renderer;
  const large = new Set<Surface>();
  // Bound before it is replaced, since the replacement still calls it.
  const makeSurface = surface.makeSurface.bind(surface);
  surface.makeSurface = (info) => {
    // Surfaces no wider than the view, such as tiles, are always granted. Only wider ones count
    // against the room.
    if (info.width <= width) return makeSurface(info);
    if (large.size === room) throw new Error('No memory.');
    const made = makeSurface(info);
    const free = made.delete.bind(made);
    // Deleting a large surface gives its room back, so that one can be made after another, but
    // never two at once.
    made.delete = () => {
      large.delete(made);
      free();
    };
    large.add(made);
    return made;
  };
  // The same renderer goes through all three scales, so what it kept for one may still take up the
  // room when the next begins.
  for (const zoom of [1, 0.7, 1.3]) {
    const plain = createRenderer();
    const expected = drawFrame(plain, graph, { zoom });
    plain.destroy();
    expect(strayPixels(comeToRest(renderer, graph, { zoom }), expected)).toBeLessThan(100);
  }
  renderer.destroy();
  expect(living()).toEqual(before);
});

test('however far the view goes, tiles take no more than their 128 MB', () => {
  const target = drawing.MakeSurface(1500, 1000);
  if (!target) throw new Error('No surface.');
  const tiles = new SceneTiles(drawing);
  // Twenty views side by side, with their margins, need about 120 columns by 6 rows. Those 720
  // tiles are well above the 512 that fit, so old ones must give way.
  for (let panX = 0; panX < 30_000; panX += 1500) {
    const view = { panX, panY: 0, scale: 1, background: [1, 1, 1], look: null, reach: 0 } as const;
    // Ends because each call draws at least one missing tile, or leaves none over when no surface
    // can be made.
    while (tiles.work({ target, view, drawScene: () => {} }, 'now').remaining);
  }
  expect(tiles.bytes).toBe(128 * 1024 ** 2);
  tiles.clear();
  target.delete();
});

test('it is told whenever tiles cover the view, also between two of their levels', () => {
  const renderer = createRenderer('scene', true);
  const covered: unknown[] = [];
  const end = listenToTraces(({ name, detail }) => {
    if (name === 'tiles:coverage-complete') covered.push([detail.navigationGeneration, detail.level]);
  });
  for (const generation of [1, 2]) {
    // A scale of 0.7 is 2.8 steps of 0.25, rounded up to 3, hence the level 0.75 below. Each
    // generation has to be told exactly once, however many frames it takes.
    const navigation = { phase: 'idle', generation, lastInputAt: 0 } as const;
    comeToRest(renderer, createDesign([]), { panX: 100 * generation, zoom: 0.7, navigation });
  }
  end();
  expect(covered).toEqual([
    [1, 0.75],
    [2, 0.75],
  ]);
  renderer.destroy();
});

/** Of the mean colours of squares: what is softer than it should be has the same ones, what is missing or old has not. */
function largestBlockDifference(one: Uint8Array, other: Uint8Array): number {
  const side = 20;
  // Three sums for each square, as alpha is left out. The pixel at 25, 45 belongs to square 2 * 30
  // + 1 = 61, whose sums start at 183.
  const sums = new Float64Array((width / side) * (height / side) * 3);
  for (let k = 0; k < one.length; k++) {
    if (k % 4 === 3) continue;
    const [x, y] = [(k >> 2) % width, Math.floor((k >> 2) / width)];
    const block = Math.floor(y / side) * (width / side) + Math.floor(x / side);
    // Differences keep their sign, so that an edge that is only softer cancels out within its
    // square.
    sums[3 * block + (k % 4)] += one[k] - other[k];
  }
  return Math.max(...sums.map(Math.abs)) / side ** 2;
}

/** Slanted edges and blurs come out a little differently in pieces. */
function strayPixels(one: Uint8Array, other: Uint8Array): number {
  // Counts single channel values, alpha included, so one pixel can count up to four times. A
  // canvas of this size has 960,000 of them.
  return one.reduce((count, value, k) => count + Number(Math.abs(value - other[k]) > 24), 0);
}
