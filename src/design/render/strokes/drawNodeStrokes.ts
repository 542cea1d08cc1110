/*
 * Draws a node's visible strokes in list order, each followed by its arrows. The paints are set up
 * for one stroke at a time, then the node's type, dashes and border weights choose how it is
 * drawn. Some strokes are drawn as lines with `strokePaint`, while vectors without dashes are
 * filled as outlines with `fillPaint`. Both paints are shared, so a dash effect is taken off again
 * after use.
 */
import {
  type DesignNode,
  type DesignNodeType,
  evenBorderWeight,
  hasNoArea,
  isBesideOutline,
  lineStrokeEnds,
  networkWithRadii,
  type Stroke,
  vectorStrokeCenterPath,
} from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { withPaint } from '../paints/withPaint';
import { thinArcPath } from '../shapes/arcPath';
import { getFillGeometry, getStrokeGeometry } from '../shapes/geometryPaths';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { drawTextStroke } from '../text/drawTextStroke';
import { drawArrowCaps } from './drawArrowCaps';
import { drawSetBorder } from './drawSetBorder';
import { drawSideStrokes } from './drawSideStrokes';
import { hasStrokeBelow } from './hasStrokeBelow';
import { setStrokeStyle } from './setStrokeStyle';
import { strokedVector } from './strokedVector';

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
    // Hidden strokes count in `index` too, so it stays the position in `node.strokes`.
    withPaint(context, stroke, { node, list: 'strokes', index }, [strokePaint, fillPaint], () => draw(stroke));
  }
}

/**
 * The order of the cases matters: a dashed COMPONENT_SET outside of playing goes to its own border
 * even when its sides have weights of their own. While playing, it ends up in the last case.
 */
function drawStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  if (node.type === 'VECTOR') drawVectorStroke(context, node, stroke);
  else if (node.type === 'TEXT') drawTextStroke(context, node, stroke);
  else if (node.type === 'COMPONENT_SET' && stroke.dashPattern?.length && !context.options.playing)
    drawSetBorder(context, node, stroke);
  else if (node.independentStrokeWeights && rectangularTypes.has(node.type)) drawBorder(context, node, stroke);
  else drawAlignedStroke(context, node, stroke);
}

/**
 * For types not listed here, `independentStrokeWeights` does not choose the way to draw, and the
 * stroke's own weight counts.
 */
const rectangularTypes: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
  'COMPONENT',
  'INSTANCE',
  'SECTION',
  'GROUP',
]);

/**
 * One weight for all sides can follow the shape with its corners. Without one, or with 0, each
 * side gets a line of its own, and sides without width are skipped.
 */
function drawBorder(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const weight = evenBorderWeight(node);
  if (weight) drawAlignedStroke(context, node, { ...stroke, weight });
  else drawSideStrokes(context, node, stroke);
}

function drawAlignedStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  const { strokePaint } = renderer.paints;
  // A path from here replaces the node's shape and is drawn without the clip of `onItsSide`; it
  // has to be freed here.
  const arc = thinArcPath(renderer.drawing, node, stroke);
  if (arc) {
    setStrokeStyle(renderer, node, stroke);
    canvas.drawPath(arc, strokePaint);
    strokePaint.setPathEffect(null);
    arc.delete();
    return;
  }
  onItsSide(context, node, stroke, (shown) => {
    // The style comes from `shown`, which may be twice as wide as `stroke`.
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
  if (!isBesideOutline(node, stroke)) {
    draw(stroke);
    return;
  }
  canvas.save();
  // A stroke of weight 4 outside is drawn 8 wide, 4 on each side of the outline, and the clip
  // takes away the inner 4. With an opaque fill over it, the inner half may stay.
  if (!hasStrokeBelow(node)) clipNodeShape(renderer, canvas, node, stroke.align === 'OUTSIDE');
  draw({ ...stroke, weight: 2 * stroke.weight });
  canvas.restore();
}

function drawVectorStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  const { fillPaint, strokePaint } = renderer.paints;
  const network = networkWithRadii(node);
  // Dashes have to run along the path itself, so a dashed vector is stroked here and not filled as
  // an outline.
  if (stroke.dashPattern?.length && network) {
    const path = vectorStrokeCenterPath(renderer.drawing, network);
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
  const isPlainLine = network && stroke.align === 'CENTER' && !node.cornerRadius && !isFilled;
  if (!stored.length || isPlainLine) {
    // The doubled stroke handed to this callback is left unused: `strokedVector` doubles the
    // weight itself, and doing both would make it four times as wide. The outlines belong to the
    // renderer and are not freed here.
    onItsSide(context, node, stroke, () => {
      for (const outline of strokedVector(renderer, node, stroke)) canvas.drawPath(outline, fillPaint);
    });
  } else {
    canvas.save();
    // The stored outline of a stroke inside or outside reaches to both sides of the path.
    const isCut = stroke.align !== 'CENTER' && hasArea && !hasStrokeBelow(node);
    // Without any fill geometry the stored outline is drawn uncut.
    if (isCut && getFillGeometry(renderer, node).length)
      clipNodeShape(renderer, canvas, node, stroke.align === 'OUTSIDE');
    for (const path of stored) canvas.drawPath(path, fillPaint);
    canvas.restore();
  }
}
