import { CLIPPING_NODE_TYPES, type DesignNode, getLocalMatrix, isTurned, maskingLayer } from '#design/scene';
import type { LayerLook } from '../core/CanvasRenderer';
import type { DrawContext } from '../core/DrawContext';
import { SceneChanges } from '../core/SceneChanges';
import type { ScenePictures } from '../core/ScenePictures';
import { blurSigma, isLayerBlur } from '../effects/blurs';
import { withContentShadows } from '../effects/drawContentShadows';
import { blurBackgrounds } from '../effects/drawEffects';
import { needsBlendLayer, toDrawingBlendMode } from '../paints/blendModes';
import { clipNodeShape } from '../shapes/NodeShape';
import { drawLayoutGrids } from './drawLayoutGrids';
import { drawNodeContent } from './drawNodeContent';
import { renderMaskGroups } from './renderMaskGroups';

/** Draws a node with all that it holds, in its parent's coordinates. Nothing for one that isn't there or doesn't show. */
export function renderNode(context: DrawContext, id: string): void {
  const { graph, options } = context;
  const node = graph.getNode(id);
  // Masks are drawn by what they mask.
  if (!node?.visible || node.internalOnly || node.isMask || options.hiddenIds?.has(id) || harmful.has(node)) return;
  const { profiler } = context.renderer;
  const isCulled = context.isOutside?.(id) ?? false;
  profiler.beginNode(node, isCulled);
  try {
    if (isCulled) return;
    drawPlacedNode(context, inHand(context, node));
  } catch (failure) {
    const isBreakdown = failure instanceof WebAssembly.RuntimeError;
    if (!(isBreakdown && breakdowns.has(failure))) {
      if (!told.has(node)) console.warn(`Could not draw "${node.name}":`, failure);
      told.add(node);
      if (isBreakdown) harmful.add(node);
    }
    // One broken layer must not take the others with it, but without the drawing library nothing can be drawn.
    if (!isBreakdown) return;
    breakdowns.add(failure);
    throw failure;
  } finally {
    profiler.endNode();
  }
}

/** As it shows while somebody turns it or types in it. */
function inHand({ renderer, options }: DrawContext, node: DesignNode): DesignNode {
  const { rotationPreview, typedId } = options;
  if (rotationPreview?.nodeId === node.id) return { ...node, rotation: rotationPreview.angle };
  const isSetHere = typedId === node.id && !node.textPathData && renderer.texts.isNodeFontLoaded(node);
  return isSetHere ? { ...node, derivedTextGlyphs: null, strokeGeometry: [] } : node;
}

const told = new WeakSet<DesignNode>();

/** What broke the drawing library isn't drawn again before it has changed. */
const harmful = new WeakSet<DesignNode>();

/** Those whose layer is known. All that hold it end with them. */
const breakdowns = new WeakSet<Error>();

/** Whatever else the node is, it is drawn as a layer in its parent's coordinates. */
export function drawPlacedNode(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  const look = layerLook(context, node);
  // By its own place, nobody can tell of what lies in a turned or blurred layer whether it shows.
  const within = look || isTurned(node) ? { ...context, isOutside: undefined } : context;
  const depth = canvas.save();
  canvas.concat([...getLocalMatrix(node)]);
  try {
    if (look) {
      blurBackgrounds(context, node);
      renderer.withLayer(canvas, look, (inside) => drawInside({ ...within, canvas: inside }, node));
    } else drawInside(within, node);
  } finally {
    canvas.restoreToCount(depth);
  }
}

/** How the node lies on what is below it as one picture with all that it holds; null for one that needn't be one picture. */
function layerLook({ renderer }: DrawContext, node: DesignNode): LayerLook | null {
  const { opacity, blendMode, effects } = node;
  const { drawing, filters } = renderer;
  const blurRadius = effects.find(isLayerBlur)?.radius ?? 0;
  if (opacity >= 1 && !blurRadius && !needsBlendLayer(blendMode)) return null;
  return {
    opacity,
    blendMode: toDrawingBlendMode(drawing, blendMode),
    imageFilter: blurRadius ? filters.blur(blurSigma(blurRadius), drawing.TileMode.Decal) : null,
  };
}

/** What is quickly drawn isn't worth a picture. */
function drawInside(context: DrawContext, node: DesignNode): void {
  const { canvas, graph, options, pictures } = context;
  const draw = (target: DrawContext) =>
    withContentShadows(target, node, (shown) => {
      drawNodeContent(shown, node);
      if (shown.options.showsLayoutGrids) drawLayoutGrids(shown, node);
      drawChildren(shown, node);
    });
  const isRecorded = pictures && (node.childIds.length || node.effects.length) && !node.isMask;
  if (!isRecorded || options.changingIds?.has(node.id)) draw(context);
  else {
    const version = SceneChanges.of(graph).versionOf(node.id);
    pictures.draw(canvas, node.id, version, (recording) =>
      draw({ ...context, canvas: recording, isOutside: undefined }),
    );
  }
}

function drawChildren(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  if (!node.childIds.length || node.type === 'BOOLEAN_OPERATION') return;
  const isClipping = node.clipsContent && CLIPPING_NODE_TYPES.has(node.type);
  if (isClipping) {
    canvas.save();
    clipNodeShape(renderer, canvas, node);
  }
  renderChildren(context, node);
  if (isClipping) canvas.restore();
}

/** From the bottom up, in the coordinates of the node. */
export function renderChildren(context: DrawContext, node: DesignNode): void {
  const { graph, pictures } = context;
  const { childIds } = node;
  const isLong = pictures && childIds.length > 2 * runLength;
  if (isLong && !childIds.some((id) => graph.getNode(id)?.isMask)) {
    for (let k = 0; k < childIds.length; k += runLength) {
      drawRun(context, pictures, childIds.slice(k, k + runLength));
    }
    return;
  }
  renderMaskGroups(context, childIds, { drawChild: renderNode, drawMask: renderMask });
}

/** So many of a long list of children lie in a picture of their own, so that a change of one doesn't draw all the others anew. */
const runLength = 100;

function drawRun(context: DrawContext, pictures: ScenePictures, ids: readonly string[]): void {
  const { canvas, graph, options } = context;
  const draw = (target: DrawContext) => {
    for (const id of ids) renderNode(target, id);
  };
  if (ids.some((id) => options.changingIds?.has(id))) {
    draw(context);
    return;
  }
  const changes = SceneChanges.of(graph);
  const latest = ids.reduce((version, id) => Math.max(version, changes.placedVersionOf(id)), 0);
  pictures.draw(canvas, `${ids[0]}/`, `${latest}:${ids.join()}`, (recording) =>
    draw({ ...context, canvas: recording, isOutside: undefined }),
  );
}

/** It blends with nothing. */
export function renderMask(context: DrawContext, mask: DesignNode): void {
  drawPlacedNode(context, { ...maskingLayer(mask), blendMode: 'NORMAL' });
}
