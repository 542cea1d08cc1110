import { expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import type { Rect } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { readSurface } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderFrame } from '../core/renderFrame';
import { createDesign, type TestLayer } from '../testing/sketchLayers';
import { CanvasTexts } from './CanvasTexts';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);

/** A renderer that has shown the layers in a window of 400 × 300 pixels, and their ids by name. */
function show(
  layers: readonly TestLayer[],
  changes: (ids: Record<string, string>) => Partial<EditorState> = () => ({}),
  obstacles: readonly Rect[] = [],
) {
  const graph = createDesign(layers);
  const ids = Object.fromEntries([...graph.getAllNodes()].map(({ id, name }) => [name, id]));
  const surface = drawing.MakeSurface(400, 300);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  renderer.getOverlayObstacles = () => obstacles;
  const state = { ...createEditorState(graph.getPages()[0].id), ...changes(ids) };
  renderFrame(renderer, state, graph, { width: 400, height: 300, devicePixelRatio: 1 });
  return renderer;
}

test('names are hit where their letters stand, whatever the zoom and however the frame is turned', () => {
  const renderer = show(
    [
      {
        type: 'FRAME',
        name: 'Home',
        x: 100,
        y: 100,
        width: 200,
        height: 50,
        children: [{ type: 'FRAME', name: 'Inner' }],
      },
      { type: 'FRAME', name: 'Locked', x: 400, y: 100, width: 200, height: 50, locked: true },
      { type: 'FRAME', name: 'Turned', x: 100, y: 300, width: 200, height: 50, rotation: 90 },
      { type: 'SECTION', name: 'Area', x: 400, y: 300, width: 200, height: 200 },
      { type: 'SECTION', name: 'Narrow', x: 650, y: 300, width: 30, height: 200 },
    ],
    () => ({ zoom: 0.5 }),
  );
  const hits = [
    [105, 80],
    [200, 80],
    [105, 96],
    [405, 80],
    // The left side of the turned frame shows at its top.
    [180, 205],
    [410, 250],
    // Its name has no room.
    [655, 250],
  ].map(([x, y]) => renderer.hitTestLabel({ x, y })?.name);
  expect(hits).toEqual(['Home', undefined, undefined, undefined, 'Turned', 'Area', undefined]);
});

/** The colour of the pixels in a row of the screen that differ most from white. */
function darkestIn(renderer: CanvasRenderer, from: number, to: number, y: number): string {
  const pixels = readSurface(drawing, renderer.surface);
  const colors = Array.from({ length: to - from }, (_, k) => pixels.at(from + k, y));
  const lightness = (color: string) =>
    [0, 2, 4].reduce((sum, at) => sum + Number.parseInt(color.slice(at, at + 2), 16), 0);
  return colors.reduce((darkest, color) => (lightness(color) < lightness(darkest) ? color : darkest));
}

test('the name of a frame can be read where it stands on the page above a dark section', () => {
  const frame = { type: 'FRAME', name: 'MMMMMMMM', x: 150, width: 100, height: 50 } as const;
  const renderer = show([
    { type: 'SECTION', name: 'S', x: 50, y: 100, width: 300, height: 150, fills: [solid(0, 0, 0)], children: [frame] },
  ]);
  expect(Number.parseInt(darkestIn(renderer, 200, 250, 88).slice(0, 2), 16)).toBeLessThan(160);
});

test('a slot around the selection has its own frame alone', () => {
  const slot = {
    type: 'FRAME',
    name: 'Slot',
    x: 20,
    y: 20,
    width: 200,
    height: 100,
    componentPropertyReferences: [{ propertyId: 'p', field: 'SLOT_CONTENT' }],
    children: [{ name: 'Inside', x: 50, y: 20, width: 50, height: 20 }],
  } as const;
  const renderer = show([{ type: 'COMPONENT', x: 50, y: 50, width: 300, height: 200, children: [slot] }], (ids) => ({
    selectedIds: new Set([ids.Inside]),
  }));
  const [red, , blue] = [0, 2, 4].map((at) => Number.parseInt(darkestIn(renderer, 75, 130, 70).slice(at, at + 2), 16));
  expect(red).toBeGreaterThan(blue);
});

test('while a design is played, the rulers say nothing of a selection', () => {
  const layers = [{ name: 'A', x: 150, y: 100, width: 100, height: 100 }];
  const rulerAt = (play: EditorState['play']) =>
    readSurface(drawing, show(layers, ({ A }) => ({ selectedIds: new Set([A]), play, showRulers: true })).surface).at(
      200,
      1,
    );
  expect(rulerAt({ revision: 0 })).toBe('242424ff');
  expect(rulerAt(null)).not.toBe('242424ff');
});

test('the rulers say both ends of a layer, however small it is', () => {
  const plateOf = (width: number) => {
    const layer = { name: 'A', x: 150, y: 100, width, height: 100 };
    const pixels = readSurface(
      drawing,
      show([layer], ({ A }) => ({ selectedIds: new Set([A]), showRulers: true })).surface,
    );
    const row = Array.from({ length: 300 }, (_, x) => pixels.at(x, 4));
    return row.filter((pixel) => pixel === row[140]).length;
  };
  const wide = plateOf(100);
  expect(wide).toBeGreaterThan(30);
  expect(Math.abs(plateOf(4) - wide)).toBeLessThan(5);
});

test('people who point at a design have names on their colour, programs on white with a star', () => {
  const cursor = { name: 'Ada', color: { r: 1, g: 0, b: 0, a: 1 }, x: 100 };
  const renderer = show([{ name: 'A', x: 300, y: 50, width: 40, height: 40 }], ({ A }) => ({
    presenceCursors: [
      { ...cursor, y: 100, outline: [{ x: 200, y: 50, width: 40, height: 40 }] },
      { ...cursor, y: 200, kind: 'agent', selection: [A] },
    ],
  }));
  const pixels = readSurface(drawing, renderer.surface);
  const plates = [110, 210].map((y) => pixels.at(112, y + 2));
  expect([...plates, pixels.at(116, 217)]).toEqual(['ff0000ff', 'ffffffff', 'ff0000ff']);
  const isReddish = (x: number) => Number.parseInt(pixels.at(x, 70).slice(2, 4), 16) < 200;
  expect([200, 300].map(isReddish)).toEqual([true, true]);
});

test('badges of found faults stand at their layers, at the edge for those outside, and count together where they meet', () => {
  const markers = (ids: Record<string, string>) =>
    (
      [
        ['Here', 'warning', 60],
        ['Beside', 'error', 50],
        ['Outside', 'error', 1],
        ['Hidden', 'error', 1],
      ] as const
    ).map(([name, severity, count]) => ({ nodeId: ids[name], severity, count }));
  const renderer = show(
    [
      { name: 'Here', x: 100, y: 100 },
      { name: 'Beside', x: 105, y: 100 },
      { name: 'Outside', x: 900, y: 100 },
      { name: 'Hidden', visible: false },
    ],
    (ids) => ({ designIssues: { markers: markers(ids), highlight: null, hoveredMarkerKey: null } }),
  );
  const placed = renderer.issueMarkers.map(({ severity, count, direction }) => [severity, count, direction !== null]);
  expect(placed).toEqual([
    ['error', 110, false],
    ['error', 1, true],
  ]);
  expect(renderer.hitTestIssueMarker({ x: 380, y: 150 })?.count).toBe(1);
});

test.each([
  ['at the bottom, on the nearer side', { x: 200, y: 900 }, { x: 190, y: 260, width: 100, height: 30 }, [172, 272]],
  ['at the bottom, where there is room', { x: 350, y: 900 }, { x: 200, y: 260, width: 190, height: 30 }, [182, 272]],
  ['at the side', { x: 900, y: 150 }, { x: 350, y: 100, width: 50, height: 70 }, [372, 172]],
] as const)('the badge of a layer outside keeps clear of controls %s', (_, place, control, [x, y]) => {
  const renderer = show(
    [{ name: 'Outside', ...place, width: 1, height: 1 }],
    ({ Outside }) => ({
      showRulers: false,
      designIssues: {
        markers: [{ nodeId: Outside, severity: 'error', count: 1 }],
        highlight: null,
        hoveredMarkerKey: null,
      },
    }),
    [control],
  );
  expect(renderer.issueMarkers[0].rect).toEqual({ x, y, width: 16, height: 16 });
});

test('rings around layers come, stay and fade, and go with their layer', () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const graph = createDesign([
    { x: 100, y: 100, width: 100, height: 100 },
    { x: 250, y: 100, width: 50, height: 100 },
  ]);
  const [page] = graph.getPages();
  const [first, second] = page.childIds;
  const surface = drawing.MakeSurface(400, 300);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  const state = { ...createEditorState(page.id), pageColor: { r: 1, g: 1, b: 1, a: 1 }, showRulers: false };
  /** How much red is missing beside the middle of both layers' left sides, so many pixels away. */
  const inkAfter = (ms: number, away: number) => {
    vi.advanceTimersByTime(ms);
    renderFrame(renderer, state, graph, { width: 400, height: 300, devicePixelRatio: 1 });
    const image = { width: 1, height: 1, ...pixelFormat };
    return [100, 250].map((x) => 255 - Number(surface.getCanvas().readPixels(x - away, 150, image)?.[0]));
  };
  renderer.flashes.flashNode(first);
  renderer.flashes.aiMarkActive([second]);
  const halfRed = (255 * (1 - 0.23)) / 2;
  expect(inkAfter(100, 20)).toEqual([expect.closeTo(halfRed, -1), 0]);
  expect(inkAfter(100, 20)).toEqual([0, 0]);
  expect(inkAfter(300, 5)).toEqual([expect.closeTo(2 * halfRed, -1), expect.any(Number)]);
  expect(inkAfter(250, 5)[0]).toBeCloseTo(1.5 * halfRed, -1);
  expect(inkAfter(151, 5)[0]).toBe(0);
  renderer.flashes.aiMarkDone([first, second]);
  expect(inkAfter(240, 5)).toEqual([0, expect.closeTo(255 * (1 - 0.16), -1)]);
  graph.deleteNode(second);
  inkAfter(0, 5);
  expect(renderer.flashes.hasActiveFlashes).toBe(false);
  renderer.destroy();
  vi.useRealTimers();
});

const pixelFormat = {
  colorType: drawing.ColorType.RGBA_8888,
  alphaType: drawing.AlphaType.Unpremul,
  colorSpace: drawing.ColorSpace.SRGB,
};

test('an Arabic name starts at its point and runs from right to left', () => {
  const { fontProvider } = loadTestFonts(drawing);
  const surface = drawing.MakeSurface(200, 40);
  if (!surface || !fontProvider) throw new Error('No surface.');
  const texts = new CanvasTexts(drawing, fontProvider);
  texts.draw(surface.getCanvas(), 'ا..........', { x: 4, y: 4 }, { color: { r: 0, g: 0, b: 0, a: 1 }, size: 20 });
  const pixels = readSurface(drawing, surface);
  // The points stand lower than the letter's middle.
  const inked = (y: number) => Array.from({ length: 200 }, (_, x) => x).filter((x) => pixels.at(x, y) !== '00000000');
  const points = Array.from({ length: 40 }, (_, y) => inked(y)).flat();
  expect([Math.min(...points) < 10, Math.min(...inked(16)) > 40]).toEqual([true, true]);
  texts.clear();
});
