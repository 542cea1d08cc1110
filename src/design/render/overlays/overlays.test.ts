import { expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import type { Rect } from '#design/scene';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderFrame } from '../core/renderFrame';
import { createDesign, type TestLayer } from '../testing/sketchLayers';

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
    ],
    () => ({ zoom: 0.5 }),
  );
  const hits = [
    ...[
      [105, 80],
      [200, 80],
      [105, 96],
      [405, 80],
    ],
    // The left side of the turned frame shows at its top.
    ...[
      [180, 205],
      [410, 250],
    ],
  ].map(([x, y]) => renderer.hitTestLabel({ x, y })?.name);
  expect(hits).toEqual(['Home', undefined, undefined, undefined, 'Turned', 'Area']);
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
        ...{ highlight: null, hoveredMarkerKey: null },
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
