import {
  type DesignNode,
  type DesignNodeType,
  hasInside,
  hasNoArea,
  lineStrokeEnds,
  type Stroke,
  vectorStrokeCenterPath,
} from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { withPaint } from '../paints/withPaint';
import { getFillGeometry, getStrokeGeometry, getVectorPaths, vectorStrokeChains } from '../shapes/geometryPaths';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { drawTextStroke } from '../text/drawTextStroke';
import { drawArrowCaps } from './drawArrowCaps';
import { drawSetBorder } from './drawSetBorder';
import { drawSideStrokes } from './drawSideStrokes';
import { drawStrokedPaths } from './drawStrokedPaths';
import { setStrokeStyle } from './setStrokeStyle';

/** All visible strokes, the first at the bottom. */
export function drawNodeStrokes(context: DrawContext, node: DesignNode): void {
  forEachVisibleStroke(context, node, (stroke) => {
    drawStroke(context, node, stroke);
    drawArrowCaps(context, node, stroke);
  });
}

/** With the paint of each on `strokePaint`, and on `fillPaint` for what is drawn as a filled outline. */
export function forEachVisibleStroke(context: DrawContext, node: DesignNode, draw: (stroke: Stroke) => void): void {
  const { fillPaint, strokePaint } = context.renderer.paints;
  for (const [index, stroke] of node.strokes.entries()) {
    // A stroke without any width would be drawn as a thin line. Borders that differ by side have their own.
    if (!stroke.visible || !(stroke.weight > 0 || node.independentStrokeWeights)) continue;
    withPaint(context, stroke, { node, list: 'strokes', index }, [strokePaint, fillPaint], () => draw(stroke));
  }
}

function drawStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  if (node.type === 'VECTOR') drawVectorStroke(context, node, stroke);
  else if (node.type === 'TEXT') drawTextStroke(context, node, stroke);
  else if (node.type === 'COMPONENT_SET' && stroke.dashPattern?.length && !context.options.playing)
    drawSetBorder(context, node, stroke);
  else if (node.independentStrokeWeights && rectangularTypes.has(node.type)) drawSideStrokes(context, node, stroke);
  else drawAlignedStroke(context, node, stroke);
}

const rectangularTypes: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
  'COMPONENT',
  'INSTANCE',
  'SECTION',
  'GROUP',
]);

function drawAlignedStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  const { strokePaint } = renderer.paints;
  onItsSide(context, node, stroke, (shown) => {
    setStrokeStyle(renderer, node, shown);
    if (node.type === 'LINE') {
      const [start, end] = lineStrokeEnds(node, shown);
      canvas.drawLine(start.x, start.y, end.x, end.y, strokePaint);
    } else drawNodeShape(renderer, canvas, node, strokePaint);
    strokePaint.setPathEffect(null);
  });
}

/** Inside or outside of the shape lies half of a stroke that is twice as wide. */
function onItsSide(
  { renderer, canvas }: DrawContext,
  node: DesignNode,
  stroke: Stroke,
  draw: (stroke: Stroke) => void,
): void {
  if (stroke.align === 'CENTER' || !hasInside(node)) {
    draw(stroke);
    return;
  }
  canvas.save();
  clipNodeShape(renderer, canvas, node, stroke.align === 'OUTSIDE');
  draw({ ...stroke, weight: 2 * stroke.weight });
  canvas.restore();
}

function drawVectorStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  const { fillPaint, strokePaint } = renderer.paints;
  if (stroke.dashPattern?.length && node.vectorNetwork) {
    const path = vectorStrokeCenterPath(renderer.drawing, node.vectorNetwork);
    onItsSide(context, node, stroke, (shown) => {
      setStrokeStyle(renderer, node, shown);
      canvas.drawPath(path, strokePaint);
    });
    strokePaint.setPathEffect(null);
    path.delete();
    return;
  }
  const hasArea = !hasNoArea(node);
  const isFilled = hasArea && node.fills.some(({ visible }) => visible);
  const stored = getStrokeGeometry(renderer, node);
  if (node.vectorNetwork && stroke.align === 'CENTER' && !node.cornerRadius && !isFilled) {
    drawStrokedPaths(context, node, stroke, vectorStrokeChains(renderer, node));
  } else if (!stored.length) {
    const paths = getVectorPaths(renderer, node);
    onItsSide(context, node, stroke, (shown) => drawStrokedPaths(context, node, shown, paths));
  } else {
    canvas.save();
    // The stored outline of an inner stroke reaches to both sides of the path.
    if (stroke.align === 'INSIDE' && hasArea && getFillGeometry(renderer, node).length)
      clipNodeShape(renderer, canvas, node);
    for (const path of stored) canvas.drawPath(path, fillPaint);
    canvas.restore();
  }
}
