import type { Canvas } from 'canvaskit-wasm';
import { type DesignNode, type MaskGroup, maskGroups } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';

/** How single children are drawn. */
export interface ChildDrawing {
  /** One that masks nothing, if it shows. */
  drawChild(context: DrawContext, id: string): void;
  drawMask(context: DrawContext, mask: DesignNode): void;
}

/** Draws layers from the bottom up, each cut by the masks below it. */
export function renderMaskGroups(context: DrawContext, childIds: readonly string[], drawing: ChildDrawing): void {
  for (const group of maskGroups(context.graph.getNodes(childIds))) {
    if (!group.masks.length) for (const { id } of group.content) drawing.drawChild(context, id);
    else if (group.content.length) drawMasked(context, group, drawing);
  }
}

function drawMasked(context: DrawContext, { masks, content }: MaskGroup, { drawChild, drawMask }: ChildDrawing): void {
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
      for (const { id } of content) drawChild({ ...context, canvas: inside }, id);
      renderer.maskLayer(inside, shape);
    });
  });
}
