/*
 * Paints the fills of a node onto the context's canvas. If one of its regions has paints of its
 * own, the node is drawn region by region, otherwise its whole shape is drawn once for each
 * visible paint. Both ways go through `withPaint`, which sets up the shared `fillPaint` for one
 * draw and resets its shader and blend mode afterwards.
 */
import type { DesignNode, Paint } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { getFillGeometry } from '../shapes/geometryPaths';
import { drawNodeShape } from '../shapes/NodeShape';
import { drawText } from '../text/drawText';
import { withPaint } from './withPaint';

/** All visible fills, the first at the bottom. */
export function drawNodeFills(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  const { fillPaint } = renderer.paints;
  // An empty list counts as well, since arrays are truthy: such a region stays unpainted instead
  // of taking the node's fills.
  if (node.fillGeometry.some(({ fills }) => fills)) {
    drawRegionFills(context, node);
    return;
  }
  forEachFill(context, node, (paint) => {
    if (node.type === 'TEXT') drawText(context, node, paint);
    else if (node.type === 'LINE') canvas.drawLine(0, 0, node.width, node.height, fillPaint);
    else drawNodeShape(renderer, canvas, node, fillPaint);
  });
}

/** A vector whose areas have fills of their own. */
function drawRegionFills(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  const { fillPaint } = renderer.paints;
  for (const [k, path] of getFillGeometry(renderer, node).entries()) {
    const fill = () => canvas.drawPath(path, fillPaint);
    // Matches paths to regions by position, so both lists must keep the same order.
    const own = node.fillGeometry[k]?.fills;
    if (!own) forEachFill(context, node, fill);
    for (const [index, paint] of own?.entries() ?? []) {
      if (paint.visible) withPaint(context, paint, { node, list: null, index }, [fillPaint], fill);
    }
  }
}

function forEachFill(context: DrawContext, node: DesignNode, draw: (paint: Paint) => void): void {
  const { fillPaint } = context.renderer.paints;
  for (const [index, paint] of node.fills.entries()) {
    if (paint.visible) withPaint(context, paint, { node, list: 'fills', index }, [fillPaint], () => draw(paint));
  }
}
