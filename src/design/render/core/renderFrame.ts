import { type SceneGraph, traceMark } from '#design/scene';
import type { TextEditor } from '#design/text';
import { drawOverlays } from '../overlays/drawOverlays';
import { createOverlayContext, type OverlayContext } from '../overlays/OverlayContext';
import { drawRulers } from '../overlays/rulers/drawRulers';
import { showsRulers } from '../overlays/rulers/showsRulers';
import { drawProfilerHud } from '../profiler/drawProfilerHud';
import type { CanvasRenderer } from './CanvasRenderer';
import type { DrawnState } from './DrawnState';
import { drawScene } from './drawScene';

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
  const { profiler, layer, surface } = renderer;
  const trace = { layer, sceneVersion: state.sceneVersion, panX, panY, zoom: state.zoom };
  traceMark('render:start', trace);
  profiler.beginFrame();
  if (layer === 'overlays') surface.getCanvas().clear(renderer.drawing.TRANSPARENT);
  else drawScene(renderer, shown, graph, ratio);
  if (layer !== 'scene')
    drawAbove(
      createOverlayContext({ renderer, canvas: surface.getCanvas(), graph, state: shown, viewport, textEditor }),
    );
  profiler.stats.flushTime = profiler.measurePhase('render:flush', () => surface.flush());
  renderer.endFrame();
  profiler.endFrame();
  const { flushTime: flushMs, totalNodes: nodes, culledNodes } = profiler.stats;
  const backingCrisp = layer !== 'scene' || renderer.sceneLayer.isSharp;
  traceMark('render:end', { ...trace, flushMs, nodes, culledNodes, backingCrisp });
}

function drawAbove(overlays: OverlayContext): void {
  const { renderer, canvas, state, viewport } = overlays;
  const { profiler } = renderer;
  const depth = canvas.save();
  try {
    canvas.scale(viewport.devicePixelRatio, viewport.devicePixelRatio);
    renderer.shownOverlays = overlays;
    if (!state.play) drawOverlays(overlays);
    if (showsRulers(state)) profiler.measurePhase('render:rulers', () => drawRulers(overlays));
    if (profiler.hudVisible) drawProfilerHud(overlays);
  } finally {
    canvas.restoreToCount(depth);
  }
}
