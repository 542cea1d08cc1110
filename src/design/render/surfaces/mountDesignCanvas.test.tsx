/*
 * Mounts design canvases in a real browser and judges them by the pixels read back and by a mocked
 * callback that counts frames. Tests get their canvas from one helper, then change its style, emit
 * editor events or take its WebGL context away, and look at the outcome. The canvas mounted last
 * sits in a module variable that the colour reader and the cleanup share, so a test that mounts a
 * second one has to destroy the first itself.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createEditorState } from '#design/editor';
import { createTinyEmitter, listenToTraces } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { breakDrawingLibrary } from '#platform/drawing/testing';
import { createDesign } from '../testing/sketchLayers';
import type { DrawnEditor } from './createRenderLoop';
import { type DesignCanvas, type DesignCanvasOptions, mountDesignCanvas } from './mountDesignCanvas';

let mounted: DesignCanvas | undefined;
afterEach(() => {
  mounted?.destroy();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

async function mount(options: DesignCanvasOptions = {}) {
  // The red square reaches from 0 to 60 on a canvas 100 wide, so in most tests x = 10 is red and x
  // = 80 shows the bare page.
  const graph = createDesign([{ width: 60, height: 60, fills: [solid(1, 0, 0)] }]);
  const pageId = graph.getPages()[0].id;
  const emitter = createTinyEmitter<Record<string, []>>();
  const editor = {
    graph,
    state: createEditorState(pageId),
    onEditorEvent: (name: string, handler: () => void) => emitter.on(name, handler),
    attachCanvasRenderer: vi.fn(),
    removeCanvasRenderer: vi.fn(),
    store: { subscribe: () => () => {} },
    // With this answer mounting doesn't create a shader rasterizer.
    hasShaderRasterizer: () => true,
    setShaderRasterizer: () => {},
  } satisfies DrawnEditor;
  const canvas = document.createElement('canvas');
  canvas.style.cssText = 'display: block; width: 100px; height: 50px';
  document.body.append(canvas);
  const onFrame = vi.fn();
  mounted = await mountDesignCanvas(canvas, editor, { onFrame, ...options });
  /** Right after a frame, while the canvas still has it. */
  const colorAt = (x: number, y: number) => {
    // Unless the drawing buffer is preserved, it can be read only before the browser presents it,
    // so drawing and copying happen in the same task.
    mounted?.renderNow();
    const copy = new OffscreenCanvas(canvas.width, canvas.height).getContext('2d');
    copy?.drawImage(canvas, 0, 0);
    return [...(copy?.getImageData(x * devicePixelRatio, y * devicePixelRatio, 1, 1).data ?? [])].join(' ');
  };
  return { editor, emitter, canvas, onFrame, colorAt };
}

/**
 * Resize observers run after the animation callbacks of a frame. The timeout lets them finish
 * before the test goes on.
 */
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

test('the page shows on the canvas, at whatever size the canvas comes to', async () => {
  const { canvas, editor, colorAt } = await mount();
  expect([colorAt(10, 10), colorAt(80, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
  // At width 0 no surface is made and the renderer stays as it is. That is why it has been
  // attached only once in the end, although the canvas went through two sizes.
  canvas.style.width = '0px';
  await nextFrame();
  canvas.style.width = '300px';
  await nextFrame();
  expect(canvas.width).toBe(300 * devicePixelRatio);
  expect([colorAt(10, 10), colorAt(290, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
  expect(editor.attachCanvasRenderer).toHaveBeenCalledOnce();
});

test('a canvas whose edges lie within pixels of the screen has as many as the browser gives it there', async () => {
  const { canvas } = await mount();
  // At one pixel per CSS pixel the edges lie at 0.4 and 100.6, which round to 0 and 101. Rounding
  // the width alone would give 100.
  Object.assign(canvas.style, { position: 'absolute', left: '0.4px', width: '100.2px' });
  await nextFrame();
  expect([canvas.width, canvas.height]).toEqual([101, 50]);
  // As a page says it that is zoomed to 125 % on a screen at 125 %.
  canvas.getBoundingClientRect = () => new DOMRect(0, 0, 100.49995, 60);
  // The new height makes the observer measure again. The right edge, 100.49995 + 0.001, rounds up
  // to 101; without the small addition it would be 100.
  canvas.style.height = '60px';
  await nextFrame();
  expect([canvas.width, canvas.height]).toEqual([101, 60]);
});

test('a canvas without a graphics card shows the page all the same, says so, and draws again what the browser has lost', async () => {
  // Taken before the spy is in place, as the mock would otherwise call itself for every kind that
  // isn't WebGL.
  const { getContext } = HTMLCanvasElement.prototype;
  const without = vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockImplementation(function (
    this: HTMLCanvasElement,
    kind: string,
  ) {
    return kind.startsWith('webgl') ? null : Reflect.apply(getContext, this, [kind]);
  });
  const { canvas, colorAt, onFrame } = await mount();
  expect([{ ...canvas.dataset }, colorAt(10, 10)]).toEqual([{ ready: '1', vuxRenderer: 'software' }, '255 0 0 255']);
  onFrame.mockClear();
  // Without a card this event only marks the loop dirty: the surface and renderer stay, and one
  // frame follows.
  canvas.dispatchEvent(new Event('contextrestored'));
  await nextFrame();
  expect(onFrame).toHaveBeenCalledOnce();
  without.mockRestore();
});

test('a canvas that comes to a finer screen, as large as before, has the pixels of that', async () => {
  // Plays the media query whose "change" event tells that the pixel ratio is another one.
  const screen = new EventTarget();
  vi.stubGlobal('matchMedia', () => screen);
  const { canvas, colorAt } = await mount();
  vi.stubGlobal('devicePixelRatio', 3);
  // Handlers run within the dispatch, so the canvas has its 100 × 3 by 50 × 3 pixels on the next
  // line, without waiting for a frame.
  screen.dispatchEvent(new Event('change'));
  expect([canvas.width, canvas.height]).toEqual([300, 150]);
  expect([colorAt(10, 10), colorAt(80, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
});

test('a canvas that comes to another size while the graphics card is away draws again when that is back', async () => {
  const { canvas, emitter, colorAt } = await mount();
  const card = canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context');
  // Added after the canvas's own listener for the same event, so that one has already run when the
  // promise resolves.
  const told = (name: string) => new Promise((resolve) => canvas.addEventListener(name, resolve, { once: true }));
  const lost = told('webglcontextlost');
  card?.loseContext();
  await lost;
  canvas.style.width = '300px';
  await nextFrame();
  // While the context is lost, both the new size and this event end early without making a
  // surface. The restored event then makes everything anew, at the size the canvas has by then.
  emitter.emit('graph:replaced');
  const restored = told('webglcontextrestored');
  card?.restoreContext();
  await restored;
  expect([colorAt(10, 10), colorAt(290, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
});

test.each([
  ['stays away', false],
  ['is back soon', true],
])('when the graphics card %s, another canvas is asked for only if it must be', async (_, isBack) => {
  const onCardLost = vi.fn();
  const { canvas } = await mount({ onCardLost });
  const card = canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context');
  const told = (name: string) => new Promise((resolve) => canvas.addEventListener(name, resolve, { once: true }));
  // This must come before the loss, which starts the timer in question. Animation frames stay
  // real, since the test still waits for one.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const lost = told('webglcontextlost');
  card?.loseContext();
  await lost;
  // Only then it may come back.
  await new Promise(requestAnimationFrame);
  if (isBack) {
    const restored = told('webglcontextrestored');
    card?.restoreContext();
    await restored;
  }
  // Beyond the 5000 milliseconds that the canvas waits for its card. A card that is back has
  // cleared the timer by now, so nothing is left to fire.
  vi.advanceTimersByTime(6000);
  expect(onCardLost).toHaveBeenCalledTimes(isBack ? 0 : 1);
});

test('a canvas may be without the rulers that the editor shows', async () => {
  vi.stubGlobal('innerWidth', 1440);
  const colors: string[] = [];
  for (const showRulers of [true, false]) {
    const { editor, colorAt } = await mount({ showRulers });
    // Set after mounting, and still seen, because each frame reads the state afresh and colorAt
    // draws one.
    Object.assign(editor.state, { showRulers: true });
    colors.push(colorAt(2, 30));
    mounted?.destroy();
  }
  // The point (2, 30) lies in the red square, so any other colour there means that something
  // covers it.
  expect(colors).toEqual([expect.not.stringMatching('255 0 0 255'), '255 0 0 255']);
});

test('a ring that shows for a moment has frames until it is gone', async () => {
  const { editor, onFrame } = await mount();
  mounted?.renderer?.flashes.flashNode(editor.graph.getPages()[0].childIds[0]);
  await vi.waitFor(() => expect(mounted?.renderer?.flashes.hasActiveFlashes).toBe(false));
  expect(onFrame.mock.calls.length).toBeGreaterThan(1);
  // A frame may still be on its way after the last flash. It has to pass before the count can show
  // that the loop rests.
  await nextFrame();
  onFrame.mockClear();
  await nextFrame();
  expect(onFrame).not.toHaveBeenCalled();
});

test('the profiler counts what the graphics card really draws', async () => {
  await mount();
  const profiler = mounted?.renderer?.profiler;
  profiler?.toggle();
  mounted?.renderNow();
  expect(profiler?.stats.drawCalls).toBeGreaterThan(0);
  profiler?.toggle();
  mounted?.renderNow();
});

test('many requests between two refreshes of the display draw one frame, and a selection that is the same none', async () => {
  const { emitter, onFrame } = await mount();
  // Lets pass whatever mounting has asked for, so that only the requests below are counted.
  await nextFrame();
  onFrame.mockClear();
  emitter.emit('render:requested');
  emitter.emit('repaint:requested');
  emitter.emit('viewport:changed');
  await nextFrame();
  expect(onFrame).toHaveBeenCalledOnce();
  // Unlike the three events above, this one doesn't force a frame. The loop compares the set of
  // selected ids by identity, finds the same one and draws nothing.
  emitter.emit('selection:changed');
  await nextFrame();
  expect(onFrame).toHaveBeenCalledOnce();
});

test('a canvas goes on with a new drawing library after the old one broke', async () => {
  const { editor, colorAt } = await mount();
  breakDrawingLibrary(await loadDrawingLibrary());
  // The second call is the sign that the canvas has recovered: the old renderer is dropped with
  // its library, and a new one is attached once the next library has loaded.
  await vi.waitFor(() => expect(editor.attachCanvasRenderer).toHaveBeenCalledTimes(2));
  expect(mounted?.renderer?.drawing).toBe(await loadDrawingLibrary());
  expect([colorAt(10, 10), colorAt(80, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
});

test('a canvas with the document alone becomes sharp by itself, tile by tile, and one for all else is clear', async () => {
  const traces: string[] = [];
  const end = listenToTraces(({ name }) => traces.push(name));
  const scene = await mount({ layer: 'scene', sceneRenderer: 'tiled' });
  // The square is selected without an event. Its right edge is at 60, so the red expected at x =
  // 59 also shows that no outline is drawn there.
  Object.assign(scene.editor.state, { selectedIds: new Set(scene.editor.graph.getPages()[0].childIds) });
  await vi.waitFor(() => expect(traces).toContain('tiles:coverage-complete'));
  // Null means that no further frame is due for sharpening. Before that, frames would come by
  // themselves and spoil the count below.
  await vi.waitFor(() => expect(mounted?.renderer?.sceneLayer.nextFrameAt).toBeNull());
  end();
  expect([scene.colorAt(59, 30), scene.colorAt(80, 10)]).toEqual(['255 0 0 255', '245 245 245 255']);
  // Only now, as reading the colours has drawn frames of its own.
  scene.onFrame.mockClear();
  scene.emitter.emit('selection:changed');
  await nextFrame();
  expect(scene.onFrame).not.toHaveBeenCalled();
  mounted?.destroy();
  const overlays = await mount({ layer: 'overlays' });
  expect(overlays.colorAt(80, 40)).toBe('0 0 0 0');
});

test('a canvas shows what it is given in place of the editor’s state, as soon as it may', async () => {
  const [{ id }] = createDesign([]).getPages();
  let state = createEditorState(id);
  let isHeld = false;
  const onPresented = vi.fn();
  const { emitter, onFrame, colorAt } = await mount({
    shouldSuspendRender: () => isHeld,
    getRenderState: () => state,
    onPresented,
  });
  await nextFrame();
  // A new object rather than a changed one: the canvas asks for the state at every check and so
  // gets this one.
  state = { ...state, panX: 30, renderVersion: 7 };
  isHeld = true;
  onFrame.mockClear();
  // A suspended check marks itself dirty and is scheduled again for the next refresh. So the frame
  // comes once the hold ends, with no second event.
  emitter.emit('render:requested');
  await nextFrame();
  expect(onFrame).not.toHaveBeenCalled();
  isHeld = false;
  await nextFrame();
  expect(onFrame).toHaveBeenCalledWith({ panX: 30, panY: 0, zoom: 1 });
  expect(onPresented).toHaveBeenLastCalledWith({ renderVersion: 7, sceneVersion: 0 });
  // Moved by 30, the square covers 30 to 90, so the two colours have changed places.
  expect([colorAt(10, 45), colorAt(80, 45)]).toEqual(['245 245 245 255', '255 0 0 255']);
});
