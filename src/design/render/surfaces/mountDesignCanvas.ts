import type { CanvasKit } from 'canvaskit-wasm';
import type { CanvasView, ColorSpace, Rect } from '#design/scene';
import { loadDrawingLibrary, onDrawingLibraryBroken } from '#platform/drawing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import type { VersionCounters } from '../core/DrawnState';
import { renderFrame } from '../core/renderFrame';
import { createShaderRasterizer } from '../shaders/createShaderRasterizer';
import { playShaders, type ShaderStage } from '../shaders/playShaders';
import { type CanvasSurface, createCanvasSurface, releaseGpuContext } from './createCanvasSurface';
import { createRenderLoop, type DrawnEditor, type RenderLoopOptions } from './createRenderLoop';
import { makeImagePreview } from './makeImagePreview';

export interface DesignCanvasOptions extends RenderLoopOptions {
  /** "tiled" draws the document of a "scene" canvas in tiles, which stay for when the view comes back. */
  readonly sceneRenderer?: 'tiled';
  /** The canvas can be read at any time, and not only right after a frame. */
  readonly preserveDrawingBuffer?: boolean;
  /** False for a canvas without rulers, whatever the editor shows. */
  readonly showRulers?: boolean;
  /** After each frame. */
  onFrame?(view: CanvasView): void;
  /** After it, too: what the canvas shows now. */
  onPresented?(versions: Pick<VersionCounters, 'renderVersion' | 'sceneVersion'>): void;
  /** CSS pixels, whenever the canvas gets as many of its own as the screen has there. */
  onViewportResize?(width: number, height: number): void;
  /** When the canvas can't show the design any more. */
  onFailure?(): void;
  /** When the graphics card stays away. Another canvas may get it, or is drawn without. */
  onCardLost?(): void;
  /** The colours of the canvas whenever it has got a surface; null when it has none, as while the graphics card is away. */
  onPresentation?(colorSpace: ColorSpace | null): void;
  /** Boxes of what lies over the canvas, in its CSS pixels. */
  getOverlayObstacles?(): readonly Rect[];
}

/** A canvas that shows what an editor has open. */
export interface DesignCanvas {
  /** null when the device gives the canvas no surface. */
  readonly renderer: CanvasRenderer | null;
  /** At the next refresh of the display. */
  render(): void;
  renderNow(): void;
  destroy(): void;
}

/** Shows the editor's page on the canvas from now on, at whatever size the canvas comes to. */
export async function mountDesignCanvas(
  canvas: HTMLCanvasElement,
  editor: DrawnEditor,
  options: DesignCanvasOptions = {},
): Promise<DesignCanvas> {
  const { layer = 'full', sceneRenderer, onPresentation, getOverlayObstacles } = options;
  const { getRenderState = () => editor.state } = options;
  /** null while a new one is on its way because the last one broke. */
  let drawing: CanvasKit | null = await loadDrawingLibrary();
  let renewals = 0;
  let isDestroyed = false;
  let current: CanvasSurface | null = null;
  let renderer: CanvasRenderer | null = null;
  let sharpening: ReturnType<typeof setTimeout> | undefined;
  let patience: ReturnType<typeof setTimeout> | undefined;

  const release = () => {
    if (renderer) editor.removeCanvasRenderer(renderer);
    renderer?.destroy();
    // A library that broke has taken the context with it.
    if (drawing && current?.gpu) releaseGpuContext(drawing, current.gpu);
    renderer = null;
    current = null;
  };

  /** All is made anew as soon as it is back. */
  const isCardAway = () => Boolean(current?.gpu && canvas.getContext('webgl2')?.isContextLost());

  /** A new surface for the old renderer, or both anew. A canvas without any size keeps what it has. */
  const makeSurface = () => {
    const { clientWidth, clientHeight } = canvas;
    if (!drawing || !clientWidth || !clientHeight || isCardAway()) return;
    Object.assign(canvas, coveredPixels(canvas));
    options.onViewportResize?.(clientWidth, clientHeight);
    const { documentColorSpace } = editor.graph;
    const fitted = current?.gpu ? createCanvasSurface(drawing, canvas, documentColorSpace, current.gpu) : null;
    if (current?.gpu && !fitted) console.warn('Falling back to full surface recreation after resize');
    if (fitted) renderer?.replaceSurface(fitted.surface);
    else release();
    current = fitted ?? createCanvasSurface(drawing, canvas, documentColorSpace, null, options.preserveDrawingBuffer);
    markCanvas(canvas, current);
    onPresentation?.(current?.colorSpace ?? null);
    if (current && !renderer) {
      renderer = new CanvasRenderer(drawing, current.surface, current.gpu && canvas.getContext('webgl2'));
      renderer.layer = layer;
      renderer.imagePreviews.make = makeImagePreview;
      renderer.isTiled = sceneRenderer === 'tiled';
      if (getOverlayObstacles) renderer.getOverlayObstacles = getOverlayObstacles;
      renderer.requestFrame = () => loop.markDirty();
      editor.attachCanvasRenderer(renderer);
    }
    renderNow();
  };

  const fitSize = () => {
    const { width, height } = coveredPixels(canvas);
    if (canvas.width !== width || canvas.height !== height || !renderer) makeSurface();
  };

  const waitForCard = (event: Event) => {
    // Otherwise it never comes back.
    event.preventDefault();
    delete canvas.dataset.ready;
    onPresentation?.(null);
    awaitCard();
  };

  /** Pages in the background get it back when somebody sees them. Where it has failed again and again, browsers never say that it is back. */
  const awaitCard = () => {
    patience = setTimeout(() => (document.hidden ? awaitCard() : options.onCardLost?.()), longestAbsence);
  };

  /** The device may take the graphics card away, as phones do from pages in the background. */
  const startAnew = () => {
    clearTimeout(patience);
    release();
    makeSurface();
  };

  const drawWithNewLibrary = async () => {
    // The frame in which the old one broke ends first.
    await null;
    drawing = null;
    release();
    // What breaks one library after the other would go on for ever.
    const loaded = renewals++ < mostRenewals ? await loadDrawingLibrary().catch(console.warn) : null;
    if (isDestroyed) return;
    drawing = loaded ?? null;
    if (drawing) makeSurface();
    else options.onFailure?.();
  };

  const renderNow = () => {
    if (!renderer) return;
    const { clientWidth: width, clientHeight: height } = canvas;
    const state = getRenderState();
    const shown = { ...state, showRulers: state.showRulers && options.showRulers !== false };
    try {
      renderFrame(renderer, shown, editor.graph, { width, height, devicePixelRatio }, editor.textEditing?.textEditor);
    } catch (failure) {
      if (failure instanceof WebAssembly.RuntimeError) return;
      throw failure;
    }
    loop.markRendered();
    const { panX, panY, zoom, renderVersion, sceneVersion } = state;
    if (layer === 'scene') awaitFrame(renderer.sceneLayer.nextFrameAt);
    else if (renderer.flashes.hasActiveFlashes && !state.play) loop.markDirty();
    options.onFrame?.({ panX, panY, zoom });
    options.onPresented?.({ renderVersion, sceneVersion });
  };

  /** Of a canvas that becomes sharp little by little. */
  const awaitFrame = (at: number | null) => {
    clearTimeout(sharpening);
    if (at === 0) loop.markDirty();
    else if (at !== null) sharpening = setTimeout(loop.markDirty, Math.max(0, at - performance.now()));
  };

  const loop = createRenderLoop(editor, renderNow, options);
  const sizes = new ResizeObserver(fitSize);
  sizes.observe(canvas);
  const endRatio = watchPixelRatio(fitSize);
  const subscriptions = [
    editor.onEditorEvent('graph:replaced', makeSurface),
    editor.onEditorEvent('document:color-space-changed', makeSurface),
    onDrawingLibraryBroken(drawWithNewLibrary),
  ];
  canvas.addEventListener('webglcontextlost', waitForCard);
  canvas.addEventListener('webglcontextrestored', startAnew);
  // What is drawn without the card is lost as well when the browser's graphics process fails.
  canvas.addEventListener('contextrestored', loop.markDirty);
  makeSurface();
  if (layer !== 'overlays' && !editor.hasShaderRasterizer()) editor.setShaderRasterizer(createShaderRasterizer());
  const stage: ShaderStage = {
    editor,
    get renderer() {
      return renderer;
    },
    get state() {
      return getRenderState();
    },
    get viewport() {
      return { width: canvas.clientWidth, height: canvas.clientHeight };
    },
    markDirty: loop.markDirty,
  };
  const endShaders = layer === 'overlays' ? null : playShaders(stage);
  return {
    get renderer() {
      return renderer;
    },
    render: loop.markDirty,
    renderNow,
    destroy() {
      isDestroyed = true;
      endShaders?.();
      clearTimeout(sharpening);
      clearTimeout(patience);
      sizes.disconnect();
      endRatio();
      for (const end of subscriptions) end();
      canvas.removeEventListener('webglcontextlost', waitForCard);
      canvas.removeEventListener('webglcontextrestored', startAnew);
      canvas.removeEventListener('contextrestored', loop.markDirty);
      loop.pause();
      release();
    },
  };
}

const mostRenewals = 10;

/** Milliseconds. */
const longestAbsence = 5000;

/** The screen's pixels under the canvas, each edge of which browsers put between two of them. With one more or less, the picture is stretched and blurred. */
function coveredPixels(canvas: HTMLCanvasElement): { width: number; height: number } {
  const { left, top, right, bottom } = canvas.getBoundingClientRect();
  // Half a pixel counts as a whole one, and comes as a little less than half where the page is zoomed.
  const edge = (at: number) => Math.round(at * devicePixelRatio + 0.001);
  return { width: edge(right) - edge(left), height: edge(bottom) - edge(top) };
}

/** Tells whoever looks at the page from outside what the canvas is drawn with. */
function markCanvas({ dataset }: HTMLCanvasElement, surface: CanvasSurface | null): void {
  const marks = {
    ready: surface ? '1' : undefined,
    surfaceError: surface ? undefined : 'webgl',
    vuxRenderer: surface && !surface.gpu ? 'software' : undefined,
  };
  for (const [name, value] of Object.entries(marks)) {
    if (value === undefined) delete dataset[name];
    else dataset[name] = value;
  }
}

/** A window that is moved to another screen may have finer pixels there, while its canvas stays as large as it was. */
function watchPixelRatio(onChange: () => void): () => void {
  let query: MediaQueryList;
  const watch = () => {
    query = matchMedia(`(resolution: ${devicePixelRatio}dppx)`);
    query.addEventListener('change', change, { once: true });
  };
  const change = () => {
    watch();
    onChange();
  };
  watch();
  return () => query.removeEventListener('change', change);
}
