import { type DesignNode, type DesignNodeType, getLocalMatrix, type Paint } from '#design/scene';
import type { LayerLook } from '../core/CanvasRenderer';
import type { DrawContext } from '../core/DrawContext';
import { blurSigma, isLayerBlur } from '../effects/effectReach';
import { needsBlendLayer, toDrawingBlendMode } from '../paints/blendModes';
import { clipNodeShape } from '../shapes/NodeShape';
import { drawLayoutGrids } from './drawLayoutGrids';
import { drawNodeContent } from './drawNodeContent';
import { renderMaskGroups } from './renderMaskGroups';

/** Draws a node with all that it holds, in its parent's coordinates. Nothing for one that isn't there or doesn't show. */
export function renderNode(context: DrawContext, id: string): void {
  const node = context.graph.getNode(id);
  if (!node || !shouldRenderNode(context, node)) return;
  drawPlacedNode(context, shownNode(context, node));
}

/** Masks are drawn by what they mask. */
function shouldRenderNode({ options }: DrawContext, node: DesignNode): boolean {
  return node.visible && !node.internalOnly && !node.isMask && options.nodeEditState?.nodeId !== node.id;
}

/** With the turn that is shown before it is written. */
function shownNode({ options: { rotationPreview } }: DrawContext, node: DesignNode): DesignNode {
  return rotationPreview?.nodeId === node.id ? { ...node, rotation: rotationPreview.angle } : node;
}

function drawPlacedNode(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  canvas.save();
  canvas.concat([...getLocalMatrix(node)]);
  try {
    renderer.withLayer(canvas, layerLook(context, node), () => {
      drawNodeContent(context, node);
      if (context.options.showsLayoutGrids) drawLayoutGrids(context, node);
      drawChildren(context, node);
    });
  } finally {
    canvas.restore();
  }
}

/** How the node lies on what is below it as one picture with all that it holds. */
function layerLook({ renderer }: DrawContext, { opacity, blendMode, effects }: DesignNode): LayerLook {
  const { drawing, filters } = renderer;
  const blur = effects.find(isLayerBlur);
  return {
    ...(opacity < 1 && { opacity }),
    ...(needsBlendLayer(blendMode) && { blendMode: toDrawingBlendMode(drawing, blendMode) }),
    ...(blur && { imageFilter: filters.blur(blurSigma(blur.radius), drawing.TileMode.Decal) }),
  };
}

function drawChildren(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  if (!node.childIds.length || node.type === 'BOOLEAN_OPERATION') return;
  const isClipping = node.clipsContent && clippingTypes.has(node.type);
  if (isClipping) {
    canvas.save();
    clipNodeShape(renderer, canvas, node);
  }
  renderMaskGroups(context, node.childIds, {
    drawChild: (id) => renderNode(context, id),
    drawMask: (mask) => drawPlacedNode(context, asMask(mask)),
  });
  if (isClipping) canvas.restore();
}

export const clippingTypes: ReadonlySet<DesignNodeType> = new Set(['FRAME', 'COMPONENT', 'INSTANCE']);

/** It blends with nothing, and one that masks by its outline does so however faint it is. */
function asMask(mask: DesignNode): DesignNode {
  const fills = mask.maskType === 'ALPHA' || mask.maskType === 'LUMINANCE' ? mask.fills : mask.fills.map(opaque);
  return { ...mask, blendMode: 'NORMAL', fills };
}

function opaque(paint: Paint): Paint {
  return { ...paint, opacity: 1 };
}
