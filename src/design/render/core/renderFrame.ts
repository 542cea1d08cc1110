import type { EditorState } from '#design/editor';
import type { SceneGraph } from '#design/scene';
import { traceMark } from '#design/scene';
import { fontManager, type TextEditor } from '#design/text';
import { renderChildren } from '../nodes/renderNode';
import { drawOverlays } from '../overlays/drawOverlays';
import { createOverlayContext } from '../overlays/OverlayContext';
import { drawRulers } from '../overlays/rulers/drawRulers';
import type { CanvasRenderer } from './CanvasRenderer';
import type { RenderOptions } from './RenderOptions';
import { SceneChanges } from './SceneChanges';

/** The part of a canvas element that a frame fills. */
export interface Viewport {
  /** CSS pixels. */
  readonly width: number;
  readonly height: number;
  readonly devicePixelRatio: number;
}

/** Draws the editor's page as its state shows it, and flushes the surface. */
export function renderFrame(
  renderer: CanvasRenderer,
  state: EditorState,
  graph: SceneGraph,
  viewport: Viewport,
  textEditor?: TextEditor,
): void {
  const { panX, panY, zoom, pageColor, sceneVersion } = state;
  traceMark('render:start', { sceneVersion, panX, panY, zoom });
  const canvas = renderer.surface.getCanvas();
  canvas.clear([pageColor.r, pageColor.g, pageColor.b, 1]);
  const depth = canvas.save();
  try {
    canvas.scale(viewport.devicePixelRatio, viewport.devicePixelRatio);
    canvas.save();
    canvas.translate(panX, panY);
    canvas.scale(zoom, zoom);
    drawPage(renderer, state, graph);
    canvas.restore();
    const overlays = createOverlayContext({ renderer, canvas, graph, state, viewport, textEditor });
    renderer.shownOverlays = overlays;
    if (!state.play) drawOverlays(overlays);
    // Narrow windows have no room for them.
    if (state.showRulers && viewport.width >= 768) drawRulers(overlays);
  } finally {
    canvas.restoreToCount(depth);
  }
  renderer.surface.flush();
  renderer.endFrame();
  traceMark('render:end', { sceneVersion, panX, panY, zoom });
}

/** Only what has changed since the last frame is drawn anew; the rest is played from pictures. */
function drawPage(renderer: CanvasRenderer, state: EditorState, graph: SceneGraph): void {
  const page = graph.getNode(state.currentPageId);
  if (!page) return;
  const options = renderOptions(state, graph);
  const { pictures } = renderer;
  const canvas = renderer.surface.getCanvas();
  pictures.beginFrame(graph, options.playing, fontManager.generation());
  if (options.changingIds?.size) renderChildren({ renderer, canvas, graph, options, pictures }, page);
  else {
    pictures.draw(canvas, page.id, SceneChanges.of(graph).versionOf(page.id), (recording) =>
      renderChildren({ renderer, canvas: recording, graph, options, pictures }, page),
    );
  }
}

function renderOptions(state: EditorState, graph: SceneGraph): RenderOptions {
  const { play, rotationPreview, nodeEditState } = state;
  const changingIds = new Set<string>();
  for (const id of [rotationPreview?.nodeId, nodeEditState?.nodeId]) {
    if (id) graph.closest(id, (node) => !changingIds.add(node.id));
  }
  return {
    playing: play !== null,
    showsLayoutGrids: !play,
    rotationPreview,
    editedNodeId: nodeEditState?.nodeId,
    changingIds,
  };
}
