import type { Canvas } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';

/** How single children are drawn. */
export interface ChildDrawing {
  /** One that masks nothing, if it shows. */
  drawChild(context: DrawContext, id: string): void;
  drawMask(context: DrawContext, mask: DesignNode): void;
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
    else drawChild(context, id);
  }
  finishGroup();
}

function drawMasked(
  context: DrawContext,
  masks: readonly DesignNode[],
  childIds: readonly string[],
  { drawChild, drawMask }: ChildDrawing,
): void {
  const { renderer, canvas } = context;
  const { drawing, luminance } = renderer;
  releasing((own) => {
    const shape = own(
      recordPicture(drawing, (inside) => {
        for (const mask of masks) {
          const draw = (target: Canvas) => drawMask({ ...context, canvas: target }, mask);
          // The filter takes colours multiplied by their alpha, so what shines through counts less.
          if (mask.maskType === 'LUMINANCE') renderer.withLayer(inside, { colorFilter: luminance }, draw);
          else draw(inside);
        }
      }),
    );
    renderer.withLayer(canvas, { bounds: shape.cullRect() }, (inside) => {
      for (const id of childIds) drawChild({ ...context, canvas: inside }, id);
      renderer.maskLayer(inside, shape);
    });
  });
}
