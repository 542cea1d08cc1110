import type { Canvas, Surface } from 'canvaskit-wasm';
import { type Bounds, type SceneGraph, traceMark } from '#design/scene';
import { fontManager, type TextEditor } from '#design/text';
import { renderChildren } from '../nodes/renderNode';
import { drawOverlays } from '../overlays/drawOverlays';
import { createOverlayContext } from '../overlays/OverlayContext';
import { drawRulers } from '../overlays/rulers/drawRulers';
import { showsRulers } from '../overlays/rulers/showsRulers';
import { drawProfilerHud } from '../profiler/drawProfilerHud';
import type { CanvasRenderer } from './CanvasRenderer';
import type { DrawnState } from './DrawnState';
import type { RenderOptions } from './RenderOptions';
import type { PixelRect, SceneView } from './RetainedScene';
import { SceneChanges } from './SceneChanges';

/** The part of a canvas element that a frame fills. */
export interface Viewport {
  /** CSS pixels. */
  readonly width: number;
  readonly height: number;
  readonly devicePixelRatio: number;
}

/** Draws the editor's page as its state shows it, with all that lies over it, and flushes the surface. */
export function renderFrame(
  renderer: CanvasRenderer,
  state: DrawnState,
  graph: SceneGraph,
  viewport: Viewport,
  textEditor?: TextEditor,
): void {
  const ratio = viewport.devicePixelRatio;
  // On whole pixels, so that what was drawn can be moved along.
  const panX = Math.round(state.panX * ratio) / ratio;
  const panY = Math.round(state.panY * ratio) / ratio;
  // Nothing is selected in a design that is played, though the rulers stay.
  const shown = { ...state, panX, panY, ...(state.play && { selectedIds: new Set<string>() }) };
  const { sceneVersion, zoom } = state;
  traceMark('render:start', { sceneVersion, panX, panY, zoom });
  const { profiler } = renderer;
  profiler.beginFrame();
  drawScene(renderer, shown, graph, ratio);
  const canvas = renderer.surface.getCanvas();
  const depth = canvas.save();
  try {
    canvas.scale(ratio, ratio);
    const overlays = createOverlayContext({ renderer, canvas, graph, state: shown, viewport, textEditor });
    renderer.shownOverlays = overlays;
    if (!state.play) drawOverlays(overlays);
    if (showsRulers(state)) profiler.measurePhase('render:rulers', () => drawRulers(overlays));
    if (profiler.hudVisible) drawProfilerHud(overlays);
  } finally {
    canvas.restoreToCount(depth);
  }
  profiler.stats.flushTime = profiler.measurePhase('render:flush', () => renderer.surface.flush());
  renderer.endFrame();
  profiler.endFrame();
  const { flushTime: flushMs, totalNodes: nodes } = profiler.stats;
  traceMark('render:end', { sceneVersion, panX, panY, zoom, flushMs, nodes });
}

function drawScene(renderer: CanvasRenderer, state: DrawnState, graph: SceneGraph, ratio: number): void {
  const { surface, pictures, scene, profiler } = renderer;
  const { panX, panY, zoom, pageColor } = state;
  const background = [pageColor.r, pageColor.g, pageColor.b] as const;
  const page = graph.getNode(state.currentPageId);
  const options = renderOptions(state, graph);
  pictures.beginFrame(graph, options.playing, fontManager.generation());
  const view = { panX: panX * ratio, panY: panY * ratio, scale: zoom * ratio, background, look: pictures.look };
  const isChanging = Boolean(options.changingIds?.size) || profiler.capturing;
  const changed = page ? renderer.damage.take(graph, page) : 'all';
  // What changes with every frame isn't worth keeping.
  const damage = isChanging || changed === 'all' ? null : pixelsOf(changed, view, surface);
  let recordTime = 0;
  const drawPage = (canvas: Canvas) => {
    if (!page) return;
    // Replayed pictures wouldn't tell how long each node takes.
    const replayed = profiler.capturing ? {} : { pictures };
    const draw = (target: Canvas) => renderChildren({ renderer, canvas: target, graph, options, ...replayed }, page);
    if (isChanging) profiler.measurePhase('render:volatile', () => draw(canvas));
    else
      pictures.draw(canvas, page.id, SceneChanges.of(graph).versionOf(page.id), (recording) => {
        recordTime += profiler.measurePhase('render:recordPicture', () => draw(recording));
      });
  };
  profiler.stats.totalNodes = 0;
  const drawTime = profiler.measurePhase('render:scene', () =>
    scene.draw(surface, { ...view, look: isChanging ? {} : view.look }, damage, drawPage),
  );
  profiler.setSceneTimes(isChanging ? 'volatile' : recordTime ? 'record' : 'hit', drawTime - recordTime, recordTime);
}

function pixelsOf(bounds: Bounds | null, { panX, panY, scale }: SceneView, surface: Surface): PixelRect {
  if (!bounds) return [0, 0, 0, 0];
  return [
    Math.max(0, Math.floor(bounds.minX * scale + panX) - 1),
    Math.max(0, Math.floor(bounds.minY * scale + panY) - 1),
    Math.min(surface.width(), Math.ceil(bounds.maxX * scale + panX) + 1),
    Math.min(surface.height(), Math.ceil(bounds.maxY * scale + panY) + 1),
  ];
}

function renderOptions(state: DrawnState, graph: SceneGraph): RenderOptions {
  const { play, rotationPreview, nodeEditState } = state;
  const changingIds = new Set<string>();
  for (const id of [rotationPreview?.nodeId, nodeEditState?.nodeId]) {
    if (id) graph.closest(id, (node) => !changingIds.add(node.id));
  }
  return {
    playing: play !== null,
    showsLayoutGrids: !play,
    rotationPreview,
    hiddenIds: new Set(nodeEditState ? [nodeEditState.nodeId] : []),
    changingIds,
  };
}
