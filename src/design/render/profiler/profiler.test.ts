import { afterEach, expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { readSurface } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderFrame } from '../core/renderFrame';
import { createDesign } from '../testing/sketchLayers';
import { GpuFrameTimer } from './GpuFrameTimer';
import { RenderProfiler } from './RenderProfiler';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
// Runs after a failed test too, so a faked clock can't leak into the next one.
afterEach(() => {
  vi.useRealTimers();
});

/**
 * A card with a dot inside, and a second layer at x = 1000, which lies outside the 400 pixels of
 * the surface and is therefore culled.
 */
function openDesign() {
  const fills = [solid(1, 0, 0)];
  const graph = createDesign([
    { type: 'FRAME', name: 'Card', width: 20, height: 20, children: [{ name: 'Dot', width: 5, height: 5, fills }] },
    { x: 1000, width: 20, height: 20 },
  ]);
  const surface = drawing.MakeSurface(400, 300);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  // Without rulers the panel starts at 6 pixels, which the pixel positions further down depend on.
  const state = { ...createEditorState(graph.getPages()[0].id), showRulers: false };
  // Changes apply to one draw only; the next starts from the same base state again.
  const draw = (changes: Partial<EditorState> = {}) =>
    renderFrame(renderer, { ...state, ...changes }, graph, { width: 400, height: 300, devicePixelRatio: 1 });
  return { graph, renderer, draw };
}

test('a capture times each node, also those that are otherwise replayed, and becomes a file for the viewer', () => {
  const { renderer, draw } = openDesign();
  const { profiler } = renderer;
  draw();
  draw();
  // The second draw replays the recorded picture, so no node is visited and the count is 0.
  expect([profiler.stats.scenePictureMode, profiler.stats.totalNodes]).toEqual(['hit', 0]);
  // A capture forces a recording even though the picture is still valid; otherwise there would be
  // no nodes to time.
  profiler.beginCapture();
  draw();
  const capture = profiler.endCapture();
  const [card, far] = capture?.rootProfiles ?? [];
  const [dot] = card.children;
  expect([card.name, card.depth, dot.name, dot.depth, capture?.totalNodes]).toEqual(['Card', 0, 'Dot', 1, 3]);
  expect([capture?.culledNodes, card.culled, far.culled, capture?.scenePictureMissReason]).toEqual([
    1,
    false,
    true,
    'capture',
  ]);
  // The time of a node without that of its children; the card has just the dot.
  expect(card.selfTime).toBeCloseTo(card.endTime - card.startTime - (dot.endTime - dot.startTime));
  const { shared, profiles } = JSON.parse(profiler.exportSpeedscope() ?? '');
  expect(shared.frames.map(({ name }: { name: string }) => name)).toEqual(
    [card, dot, far].map(({ name, nodeId }) => `${name} (${nodeId})`),
  );
  // O opens and C closes a frame by its index. The dot, 1, lies within the card, 0, and the far
  // layer, 2, follows after both.
  expect(profiles[0].events.map(({ type, frame }: { type: string; frame: number }) => type + frame).join()).toBe(
    'O0,O1,C1,C0,O2,C2',
  );
  // The first call ended the capture, so there is none left to hand out.
  expect(profiler.endCapture()).toBeNull();
  renderer.destroy();
});

test('the profiler says why the scene had to be recorded anew', () => {
  const { graph, renderer, draw } = openDesign();
  const reason = (changes: Partial<EditorState> = {}) => {
    draw(changes);
    const { scenePictureMode, scenePictureMissReason } = renderer.profiler.stats;
    return `${scenePictureMode} ${scenePictureMissReason}`;
  };
  const [id] = graph.getPages()[0].childIds;
  // The order counts: the first draw records the picture that the second one replays.
  const reasons = [reason(), reason()];
  graph.updateNode(id, { width: 30 });
  // The state here isn't tied to the graph, so the new version has to be passed by hand.
  reasons.push(reason({ sceneVersion: 1 }));
  graph.updateNodePositionPreview(id, 5, 5);
  // Keeps version 1, so that the moved preview is the only difference from the draw before.
  reasons.push(reason({ sceneVersion: 1 }));
  // This draw falls back to the first scene version as well, yet the overlay is the reason
  // expected.
  reasons.push(reason({ rotationPreview: { nodeId: id, angle: 5 } }));
  expect(reasons).toEqual([
    'record missing-picture',
    'hit ',
    'record scene-version',
    'record position-preview-version',
    'volatile volatile-overlay',
  ]);
  renderer.destroy();
});

test('the figures show over the canvas only while they are wanted, the newest frame at the right', () => {
  // Only `performance` is faked, so a frame lasts exactly as long as the test advances the clock.
  vi.useFakeTimers({ toFake: ['performance'] });
  const { renderer, draw } = openDesign();
  const { profiler } = renderer;
  const frame = (cpuTime: number) => {
    profiler.beginFrame();
    vi.advanceTimersByTime(cpuTime);
    profiler.endFrame();
  };
  draw();
  const colorAt = (x: number, y: number) => readSurface(drawing, renderer.surface).at(x, y);
  // What this pixel shows without the panel, to compare with once it is hidden again.
  const empty = colorAt(310, 77);
  profiler.toggle();
  frame(10);
  frame(40);
  draw();
  // The panel's red and green as hex. Under four lines of text the graph spans y = 67 to 107. The
  // 40 ms bar is 32 pixels high and covers y = 77 at the right end; the 10 ms bar beside it is 8
  // high, so it covers y = 102 but not 77.
  const [red, green] = ['ff4d4dff', '4dd966ff'];
  expect([colorAt(310, 77), colorAt(308, 77) === green, colorAt(308, 102)]).toEqual([red, false, green]);
  profiler.toggle();
  draw();
  expect(colorAt(310, 77)).toBe(empty);
  renderer.destroy();
});

/** A graphics card that has its answers ready when `ready` says so. */
function createCard() {
  const card = { ready: false, disjoint: false, drawn: 0, deleted: 0 };
  // The methods sit on a prototype, as those of a real context do, and not on the object itself.
  const prototype = {
    QUERY_RESULT_AVAILABLE: 1,
    QUERY_RESULT: 2,
    getExtension: () => ({ TIME_ELAPSED_EXT: 3, GPU_DISJOINT_EXT: 4 }),
    createQuery: () => ({}),
    beginQuery() {},
    endQuery() {},
    deleteQuery: () => card.deleted++,
    getParameter: () => card.disjoint,
    // Name 1 asks whether the result is there; otherwise the answer is 5,000,000 nanoseconds,
    // which are 5 ms.
    getQueryParameter: (_: unknown, name: number) => (name === 1 ? card.ready : 5e6),
    drawArrays: () => card.drawn++,
    drawElements: () => card.drawn++,
    drawArraysInstanced: () => card.drawn++,
    drawElementsInstanced: () => card.drawn++,
  };
  // Only what the profiler uses of a context.
  return { card, gl: Object.create(prototype) as WebGL2RenderingContext };
}

test('the times of the graphics card come later, and those of an interrupted one not at all', () => {
  const { card, gl } = createCard();
  const timer = new GpuFrameTimer(gl);
  const frame = () => {
    timer.beginFrame();
    timer.endFrame();
    timer.pollResults();
    return timer.lastGpuTimeMs;
  };
  // While the card has no answer, polling neither waits nor makes up a time.
  expect(Array.from({ length: 6 }, frame)).toEqual(Array(6).fill(Number.NaN));
  Object.assign(card, { ready: true, disjoint: true });
  // The answers are there, but the interruption makes them worthless: the queries still waiting
  // are deleted and the time stays NaN.
  expect([frame(), card.deleted]).toEqual([Number.NaN, 4]);
  card.disjoint = false;
  expect(frame()).toBe(5);
});

test('draw calls are counted while somebody wants to know, and reach the card all the same', () => {
  const { card, gl } = createCard();
  const profiler = new RenderProfiler(gl);
  // Drawn before the capture, so it reaches the card uncounted, like the one after it: 4 drawn, 2
  // counted.
  gl.drawArrays(0, 0, 3);
  profiler.beginCapture();
  gl.drawArrays(0, 0, 3);
  gl.drawElements(0, 3, 0, 0);
  const capture = profiler.endCapture();
  gl.drawArrays(0, 0, 3);
  expect([capture?.drawCalls, profiler.drawCallCounter.count, card.drawn]).toEqual([2, 2, 4]);
});
