/*
 * Draws frames with the real drawing library and reads pixels back to check what the overlays
 * show. Most tests go through `show`, which builds a design and an editor state and renders once;
 * they then read pixels as hex strings or ask the renderer what it placed. Unless a test sets a
 * zoom or ratio, canvas units and pixels are the same, so a layer's position is also its place on
 * the surface.
 */
import { expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import { type Color, getNodeSpace, parseColor, type Rect, solidPaint } from '#design/scene';
import { solid } from '#design/scene/testing';
import type { TextEditor } from '#design/text';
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
  { ratio = 1, textEditor }: { ratio?: number; textEditor?: Partial<TextEditor> } = {},
) {
  const graph = createDesign(layers);
  // Ids come into being with the design, so `changes` is a function that gets them by name. Where
  // layers share a name, the last one wins.
  const ids = Object.fromEntries([...graph.getAllNodes()].map(({ id, name }) => [name, id]));
  // The surface counts device pixels while the viewport stays 400 × 300, so with a ratio of 2 a
  // test must double the places it reads.
  const surface = drawing.MakeSurface(400 * ratio, 300 * ratio);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  renderer.getOverlayObstacles = () => obstacles;
  const state = { ...createEditorState(graph.getPages()[0].id), ...changes(ids) };
  const viewport = { width: 400, height: 300, devicePixelRatio: ratio };
  renderFrame(renderer, state, graph, viewport, textEditor as TextEditor);
  return renderer;
}

test.each([
  [1, 1, 1],
  [1, 0.87, 1],
  [1.5, 1, 2],
  [2, 1, 2],
  [2, 1.13, 2],
  [3, 1, 3],
])('on a screen of ratio %s, at a zoom of %s, thin lines fill %s whole pixels', (ratio, zoom, width) => {
  // At a ratio of 1.5 or an uneven zoom these edges fall between device pixels: 21 × 1.5 is 31.5.
  // The row read at y 80 crosses both sides of all three layers, below the rounded corner that
  // ends at 71.
  const layer = { y: 51, width: 81, height: 81, fills: [] };
  const renderer = show(
    [
      { ...layer, name: 'Selected', x: 21 },
      { ...layer, name: 'Hovered', x: 131, cornerRadius: 20 },
      { ...layer, name: 'Mirrored', x: 241, flipX: true, rotation: 90 },
    ],
    ({ Selected, Hovered, Mirrored }) => ({
      zoom,
      showRulers: false,
      selectedIds: new Set([Selected]),
      hoveredNodeId: Hovered,
      codeFocusNodeId: Mirrored,
      selectionTheme: { color: parseColor('#0000ff'), foreground: parseColor('white') },
    }),
    [],
    { ratio },
  );
  const pixels = readSurface(drawing, renderer.surface);
  /** How much of each pixel of a row isn't covered. */
  const row = Array.from({ length: 400 * ratio }, (_, x) =>
    Number.parseInt(pixels.at(x, Math.round(80 * zoom * ratio)).slice(0, 2), 16),
  );
  // A pixel with almost no red counts as covered. The row becomes six groups of x, two sides for
  // each layer, each group as long as its line is wide.
  const lines = row
    .map((rest) => (rest < 8 ? 'x' : ' '))
    .join('')
    .trim()
    .split(/ +/);
  expect(lines).toEqual(Array(6).fill('x'.repeat(width)));
  // Red between these bounds would mean a partly covered pixel, the sign of a blurred line.
  const soft = row.filter((rest) => rest >= 8 && rest < 0xc0);
  expect(soft).toEqual([]);
});

test.each<[string, TestLayer, TestLayer]>([
  ['mirrored', { flipX: true }, {}],
  ['turned', { rotation: 30 }, {}],
  ['mirrored within a turned', {}, { rotation: -40, flipY: true }],
])('the marks of a %s auto layout lie on it', (_, frame, around) => {
  const layout = {
    layoutMode: 'HORIZONTAL',
    paddingLeft: 60,
    width: 160,
    height: 100,
    fills: [solid(1, 1, 1)],
  } as const;
  const inner = { type: 'FRAME', name: 'Row', x: 20, y: 20, ...layout, ...frame } as const;
  const outer = {
    type: 'FRAME',
    x: 100,
    y: 80,
    width: 200,
    height: 140,
    fills: [],
    children: [inner],
    ...around,
  } as const;
  // The hatch fills x 0 to 60 and the insert line stands at 110. These marks aren't symmetric, so
  // drawing them without the frame's flip would fail.
  const renderer = show([outer], ({ Row }) => ({
    showRulers: false,
    selectedIds: new Set([Row]),
    autoLayoutHover: { nodeId: Row, kind: 'padding', side: 'left' },
    layoutInsertIndicator: { parentId: Row, index: 0, x: 110, y: 10, length: 80, direction: 'VERTICAL' },
  }));
  const { graph, state } = renderer.shownOverlays ?? {};
  const row = [...(graph?.getAllNodes() ?? [])].find(({ name }) => name === 'Row');
  if (!graph || !state || !row) throw new Error('Nothing was drawn.');
  const pixels = readSurface(drawing, renderer.surface);
  // Takes a place in the row's own space to the pixel that shows it. Of the places read, 15 and 45
  // lie in the padding and 110 on the insert line; the others must stay plain white.
  const isMarked = (x: number) => {
    const place = getNodeSpace(graph).toScreen(row, { x, y: 30 }, state);
    return pixels.at(Math.floor(place.x), Math.floor(place.y)) !== 'ffffffff';
  };
  expect([15, 45, 75, 95, 110, 130].map(isMarked)).toEqual([true, true, false, false, true, false]);
});

test.each([
  ['white on black', 'white', 'black'],
  ['black on white', 'black', 'white'],
  ['white on the selection’s own colour', 'white', '#3b82f5'],
])('caret and selected letters can be seen in a text that is %s', (_, ink, ground) => {
  const [letters, below] = [ink, ground].map((color) => [solidPaint(parseColor(color))]);
  // The text is empty, so no letter can cover the pixel that is read at 150, 120. That is the
  // middle of the caret: 100 + 50 across, and halfway between 105 and 135.
  const text = {
    type: 'TEXT',
    name: 'Text',
    x: 100,
    y: 100,
    width: 100,
    height: 40,
    text: '',
    fills: letters,
  } as const;
  const middleOf = (selection: readonly Rect[]) => {
    const textEditor: Partial<TextEditor> = {
      isActive: true,
      caretVisible: true,
      hasSelection: () => selection.length > 0,
      getRange: () => [0, 0],
      getSelectionRects: () => [...selection],
      getCaretRect: () => ({ x: 50, y0: 5, y1: 35 }),
    };
    const editing = ({ Text }: Record<string, string>) => ({ editingTextId: Text, selectedIds: new Set([Text]) });
    const page = { x: 0, y: 0, width: 400, height: 300, fills: below };
    const { surface } = show([page, text], editing, [], { textEditor });
    return parseColor(`#${readSurface(drawing, surface).at(150, 120)}`);
  };
  const differs = (one: Color, other: Color) => Math.hypot(one.r - other.r, one.g - other.g, one.b - other.b);
  expect(middleOf([])).toEqual(parseColor(ink));
  // This selection covers x 120 to 180 on the screen, so the same pixel is read. With channels
  // from 0 to 1, the highlight must be over 0.15 from the ground to be seen, and over 0.5 from the
  // ink so that letters stand out.
  const selected = middleOf([{ x: 20, y: 5, width: 60, height: 30 }]);
  expect([differs(selected, parseColor(ground)) > 0.15, differs(selected, parseColor(ink)) > 0.5]).toEqual([
    true,
    true,
  ]);
});

test.each(['white', 'black', '#808080', '#1a1a1a'])(
  'the grid of pixels shows on what is %s, whatever the page',
  (fill) => {
    for (const pageColor of ['white', 'black'].map(parseColor)) {
      const frame = { x: 0, y: 0, width: 20, height: 20, fills: [solidPaint(parseColor(fill))] };
      const { surface } = show([frame], () => ({ zoom: 16, showPixelGrid: true, showRulers: false, pageColor }));
      const pixels = readSurface(drawing, surface);
      // At a zoom of 16 these 32 pixels span two units, so upright grid lines fall among them,
      // while y 104 lies midway between the level lines at 96 and 112. If no line showed, all
      // columns would be alike and the set would hold one entry.
      const across = Array.from({ length: 32 }, (_, x) => pixels.at(100 + x, 104) + pixels.at(100 + x, 105));
      expect(new Set(across).size).toBeGreaterThan(1);
    }
  },
);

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
  // Places are in canvas units at a zoom of 0.5, so y 80 is 10 pixels above Home's top at 100. The
  // second place is past the end of the letters, the third in the gap between name and frame, and
  // the fourth at a locked frame.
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
  // Sums the three colour channels, from 0 for black to 765 for white; alpha is left out.
  const lightness = (color: string) =>
    [0, 2, 4].reduce((sum, at) => sum + Number.parseInt(color.slice(at, at + 2), 16), 0);
  return colors.reduce((darkest, color) => (lightness(color) < lightness(darkest) ? color : darkest));
}

test('the name of a frame can be read where it stands on the page above a dark section', () => {
  // The frame starts at 200, 100, the top of the section, so its name at y 88 stands on the page.
  // Letters made light to suit the black section would fail here.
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
  // The slot's top side is at y 70: 50 from the component and 20 of its own. The component's side
  // at 50 and the inner layer's at 90 stay off this row, and a bluish line over the slot's would
  // leave more blue than red.
  const [red, , blue] = [0, 2, 4].map((at) => Number.parseInt(darkestIn(renderer, 75, 130, 70).slice(at, at + 2), 16));
  expect(red).toBeGreaterThan(blue);
});

test('while a design is played, the rulers say nothing of a selection', () => {
  const layers = [{ name: 'A', x: 150, y: 100, width: 100, height: 100 }];
  // Reads the top ruler at x 200, the middle of the selected layer, where `242424ff` is the
  // ruler's bare ground.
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
    // Pixel 140 lies in the plate just before the layer's left end at 150, and counting its colour
    // measures the plates together. A layer 4 wide ends at 154; an almost equal count shows that
    // neither plate was dropped or covered.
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
  // A plate starts 8 right of the tip and 10 below it, so these reads fall near its top, above the
  // letters. The place 116, 217 is the middle of the star.
  const plates = [110, 210].map((y) => pixels.at(112, y + 2));
  expect([...plates, pixels.at(116, 217)]).toEqual(['ff0000ff', 'ffffffff', 'ff0000ff']);
  // A red line takes green from the light page: at 200 the side of the given outline, at 300 that
  // of the chosen layer.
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
  // Here and Beside are 5 apart, so they share a badge with the worse severity and 60 + 50 = 110.
  // Outside has one with a direction, and the hidden layer has none.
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
  // The badge keeps 2 pixels from the control and 12 from the window's edge. First it ends at 188,
  // before the control at 190. In the second case the nearer side has just 10 pixels left, from
  // 390 to 400, so it ends at 198 on the other side. In the third it starts at 172, below the
  // control's end at 170.
  expect(renderer.issueMarkers[0].rect).toEqual({ x, y, width: 16, height: 16 });
});

test('rings around layers come, stay and fade, and go with their layer', () => {
  // With the clock faked, the age of a ring depends on the steps given below and not on how long
  // drawing takes.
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
  // A colour with a red of 0.23 takes away 77 % of the white page's red, so at half strength about
  // 98 is missing. The precision of -1 used below allows a difference of less than 5.
  const halfRed = (255 * (1 - 0.23)) / 2;
  // Times add up from `flashNode`: at 100 ms the ring is 20 pixels out at half strength, at 200 it
  // has left that place, at 500 it stands 5 out in full, at 750 it has faded to three quarters,
  // and at 901 it is gone.
  expect(inkAfter(100, 20)).toEqual([expect.closeTo(halfRed, -1), 0]);
  expect(inkAfter(100, 20)).toEqual([0, 0]);
  expect(inkAfter(300, 5)).toEqual([expect.closeTo(2 * halfRed, -1), expect.any(Number)]);
  expect(inkAfter(250, 5)[0]).toBeCloseTo(1.5 * halfRed, -1);
  expect(inkAfter(151, 5)[0]).toBe(0);
  // The first layer was never marked active, so being done shows nothing there; the second gets a
  // ring in a colour with a red of 0.16.
  renderer.flashes.aiMarkDone([first, second]);
  expect(inkAfter(240, 5)).toEqual([0, expect.closeTo(255 * (1 - 0.16), -1)]);
  // Drawing once more, with no time passed, must drop the ring of the deleted layer, or it would
  // count as active with nothing to surround.
  graph.deleteNode(second);
  inkAfter(0, 5);
  expect(renderer.flashes.hasActiveFlashes).toBe(false);
  renderer.destroy();
  vi.useRealTimers();
});

/**
 * Set while the module loads, before the callbacks of the tests run, so the test above can use it.
 */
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
  // Ink left of 10 shows that the name as a whole begins at its point, x 4. Row 16 crosses the
  // letter but not the points, and its ink beyond 40 puts the letter, first in the string, at the
  // right.
  expect([Math.min(...points) < 10, Math.min(...inked(16)) > 40]).toEqual([true, true]);
  texts.clear();
});
