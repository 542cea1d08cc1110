import type { DesignNode } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';

/** How single children are drawn. */
export interface ChildDrawing {
  /** One that masks nothing, if it shows. */
  drawChild(id: string): void;
  drawMask(mask: DesignNode): void;
}

/** Draws layers from the bottom up. Masks that follow one another show together what lies above them beside them, up to the next mask. */
export function renderMaskGroups(
  context: DrawContext,
  childIds: readonly string[],
  { drawChild, drawMask }: ChildDrawing,
): void {
  let masks: DesignNode[] = [];
  let masked: string[] = [];
  const finishGroup = () => {
    if (masked.length) drawMasked(context, masks, masked, { drawChild, drawMask });
    masks = [];
    masked = [];
  };
  for (const id of childIds) {
    const node = context.graph.getNode(id);
    if (masks.length && node?.parentId !== masks[0].parentId) finishGroup();
    if (node?.isMask && node.visible) {
      if (masked.length) finishGroup();
      masks.push(node);
    } else if (masks.length) masked.push(id);
    else drawChild(id);
  }
  finishGroup();
}

function drawMasked(
  { renderer, canvas }: DrawContext,
  masks: readonly DesignNode[],
  childIds: readonly string[],
  { drawChild, drawMask }: ChildDrawing,
): void {
  renderer.withLayer(canvas, {}, () => {
    for (const id of childIds) drawChild(id);
    renderer.withLayer(canvas, { blendMode: renderer.drawing.BlendMode.DstIn }, () => {
      for (const mask of masks) {
        // The filter takes colours multiplied by their alpha, so what shines through counts less.
        if (mask.maskType !== 'LUMINANCE') drawMask(mask);
        else renderer.withLayer(canvas, { colorFilter: renderer.luminance }, () => drawMask(mask));
      }
    });
  });
}
