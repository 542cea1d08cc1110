/*
 * Draws one frame of the current page: it works out the view, gathers what has changed since the
 * last frame, then repaints through the tiled layer or the retained surface. Recorded pictures are
 * renewed before anything asks for versions or damage, since forgetting a picture raises the
 * versions that both compare. A node that is being edited or previewed bypasses the page's
 * picture. When drawing finds another glass reach than the frame began with, both kept drawings
 * are dropped and the frame starts over.
 */
import type { Canvas } from 'canvaskit-wasm';
import { type Bounds, boundsToRect, growBounds, rectsOverlap, type SceneGraph, unionBoundsPair } from '#design/scene';
import { fontManager } from '#design/text';
import { renderChildren } from '../nodes/renderNode';
import { needsImagePreviews } from '../paints/ImagePreviews';
import type { CanvasRenderer } from './CanvasRenderer';
import type { DrawnState } from './DrawnState';
import { boundsOfView, pixelsOf, type SceneView } from './drawPart';
import type { RenderOptions } from './RenderOptions';
import { SceneChanges } from './SceneChanges';

/** Brings the document onto the surface, as far as possible from what earlier frames have drawn of it. */
export function drawScene(renderer: CanvasRenderer, state: DrawnState, graph: SceneGraph, ratio: number): void {
  const { surface, pictures, scene, sceneLayer, profiler, imagePreviews } = renderer;
  const { panX, panY, zoom, pageColor, sceneVersion } = state;
  const page = graph.getNode(state.currentPageId);
  const usesImagePreviews = Boolean(imagePreviews.make) && needsImagePreviews(graph);
  const options = { ...renderOptions(state, graph), usesImagePreviews };
  pictures.beginFrame(graph, options.playing, fontManager.generation(), usesImagePreviews);
  // The text that was typed and the one typed now both look different from their recordings, so
  // both are touched when typing moves on.
  if (renderer.typedId !== state.editingTextId) {
    pictures.forget([renderer.typedId ?? '', state.editingTextId ?? '']);
    renderer.typedId = state.editingTextId;
  }
  const changes = SceneChanges.of(graph);
  const { reach } = changes;
  const scale = zoom * ratio;
  // The surroundings of a piece would be far larger than the piece.
  const isInPieces = reach * scale <= widestMargin;
  // Whole pixels for the pan let the retained surface be shifted without resampling: a pan of 10.3
  // at ratio 2 becomes 21, not 20.6.
  const view: SceneView = {
    panX: Math.round(panX * ratio),
    panY: Math.round(panY * ratio),
    scale,
    background: [pageColor.r, pageColor.g, pageColor.b],
    look: pictures.look,
    reach: isInPieces ? changes.reach : 0,
  };
  const seen = growBounds(boundsOfView(view, surface.imageInfo()), view.reach);
  imagePreviews.isInView = (id) => rectsOverlap(graph.getAbsoluteBounds(id), boundsToRect(seen));
  imagePreviews.isThere = (id) => graph.getNode(id) !== undefined;
  // While the view still moves, the copies that are there will do.
  if (usesImagePreviews && state.navigation.phase === 'idle') pictures.forget(imagePreviews.followScale(view.scale));
  // What changes with every frame isn't worth keeping.
  const isChanging = Boolean(options.changingIds?.size) || profiler.capturing;
  // Each change is reported once, because asking also sets what the next frame compares with.
  const changed = page ? renderer.damage.take(graph, page) : 'all';
  const isOutside = (id: string) => !options.changingIds?.has(id) && renderer.damage.isOutside(id, seen);
  let recordTime = 0;
  const drawPage = (canvas: Canvas) => {
    if (!page) return;
    const context = { renderer, canvas, graph, options };
    if (isChanging) {
      // Replayed pictures wouldn't tell how long each node takes.
      const replayed = profiler.capturing ? {} : { pictures };
      profiler.measurePhase('render:volatile', () => renderChildren({ ...context, ...replayed, isOutside }, page));
      return;
    }
    const picture = pictures.get(page.id, changes.versionOf(page.id), (recording) => {
      // Nothing out of view is skipped here, as it is for changing frames: the picture is replayed
      // for other views until the page's version changes.
      const record = () => renderChildren({ ...context, canvas: recording, pictures }, page);
      recordTime += profiler.measurePhase('render:recordPicture', record);
    });
    profiler.measurePhase('render:drawPicture', () => canvas.drawPicture(picture));
  };
  profiler.beginScene();
  let source = '';
  const drawTime = profiler.measurePhase('render:scene', () => {
    if (renderer.layer === 'scene') {
      // Told even when the retained surface draws this frame, or the layer would miss changes that
      // aren't reported again.
      sceneLayer.forget(changed);
      if (page && !isChanging && isInPieces) {
        source = sceneLayer.draw(scene, {
          target: surface,
          view,
          drawScene: drawPage,
          state,
          isTiled: renderer.isTiled,
          layerCount: page.childIds.length,
        });
        return;
      }
      sceneLayer.rest();
    }
    // Null makes the retained scene draw everything; an empty list leaves it only the strips that
    // a pan uncovers.
    const isNew = isChanging || !isInPieces || changed === 'all';
    const damage = isNew ? null : together(changed).map((part) => pixelsOf(part, view, surface));
    // A fresh object equals no other look, so the first frame after a changing one can't reuse
    // these pixels.
    scene.draw(surface, { ...view, look: isChanging ? {} : view.look }, damage, drawPage);
  });
  const mode = isChanging ? 'volatile' : recordTime ? 'record' : 'hit';
  const reason = isChanging ? (profiler.capturing ? 'capture' : 'volatile-overlay') : source;
  const versions = {
    'position-preview-version': graph.positionPreviewVersion,
    'scene-version': sceneVersion,
    'font-generation': fontManager.generation(),
    page: page?.id,
  };
  // Recording happens inside the measured drawing: 12 ms in all with 5 ms of recording is reported
  // as 7 and 5.
  profiler.endScene(mode, reason, versions, drawTime - recordTime, recordTime);
  if (changes.reach === reach) return;
  // Only drawing tells how far glass reaches.
  scene.clear();
  sceneLayer.clear();
  drawScene(renderer, state, graph, ratio);
}

/** Pixels. */
const widestMargin = 256;

/** Many small parts are drawn sooner as one. */
function together(parts: readonly Bounds[]): readonly Bounds[] {
  if (parts.length <= 4) return parts;
  const all = parts.reduce<Bounds | null>(unionBoundsPair, null);
  return all ? [all] : [];
}

function renderOptions(state: DrawnState, graph: SceneGraph): RenderOptions {
  const { play, rotationPreview, nodeEditState, editingTextId } = state;
  const changingIds = new Set<string>();
  // `add` returns the set, which is truthy, so the test never holds and the walk collects the node
  // and all its ancestors.
  for (const id of [rotationPreview?.nodeId, nodeEditState?.nodeId]) {
    if (id) graph.closest(id, (node) => !changingIds.add(node.id));
  }
  return {
    playing: play !== null,
    showsLayoutGrids: !play,
    rotationPreview,
    typedId: editingTextId,
    hiddenIds: new Set(nodeEditState ? [nodeEditState.nodeId] : []),
    changingIds,
  };
}
