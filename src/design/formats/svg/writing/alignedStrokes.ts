import {
  applyVectorCornerRounding,
  type DesignNode,
  endCap,
  hasInside,
  hasNoArea,
  isOpaque,
  type Stroke,
  usesSmoothCorners,
} from '#design/scene';
import { boxNodeTypes } from './boxNodeTypes';
import { geometryBlobToSVGPath } from './geometryBlobToSVGPath';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import type { StrokeArea, SvgExportContext } from './SvgExportContext';
import { svgFill, svgStroke } from './svgPaints';
import { fillRule, svgFillElements } from './svgShapes';

/**
 * The strokes of a layer where SVG's own can't be the same: several, those on one side of the outline, and lines with different ends; and dashed ones
 * where the document falls apart into layers, which know no dashes. They are drawn where outlines are to be had.
 */
export function alignedStrokes(
  { outlines, layers }: SvgExportContext,
  node: DesignNode,
): readonly Stroke[] | undefined {
  const { strokes, independentStrokeWeights } = node;
  if (!outlines || !strokes.length || independentStrokeWeights) return undefined;
  const shown = strokes.filter(({ visible, weight }) => visible && weight > 0);
  const isAlongLine = shown.length === 1 && (shown[0].align === 'CENTER' || isLine(node));
  const isDashed = layers !== undefined && shown.some(({ dashPattern }) => dashPattern?.length);
  const isPlain = !shown.length || (isAlongLine && !isDashed && endCap(node, shown[0]) !== null);
  return isPlain ? undefined : shown;
}

/** Without an outline from its file, an open line has its strokes along its middle. */
function isLine(node: DesignNode): boolean {
  return !hasInside(node) && !(node.type === 'VECTOR' && applyVectorCornerRounding(node).strokeGeometry.length);
}

/** A layer's own shape with such strokes. */
export function shapesWithStrokes(
  context: SvgExportContext,
  node: DesignNode,
  strokes: readonly Stroke[],
): readonly SvgElement[] {
  const moved = movedOntoStroke(context, node, strokes);
  const fillsWith = (stroke: SvgAttributes) => svgFillElements(context, { ...node, strokes: [] }, stroke);
  return moved ?? withStrokes(context, node, strokes, fillsWith({}), fillsWith);
}

/** The same for shapes that are there already, without any stroke. `withStroke` draws them with one along their outline. */
export function withStrokes(
  context: SvgExportContext,
  node: DesignNode,
  strokes: readonly Stroke[],
  shapes: readonly SvgElement[],
  withStroke = (stroke: SvgAttributes): readonly SvgElement[] =>
    shapes.map(({ tag, attrs, look, children }) => ({ tag, attrs: { ...attrs, ...look, ...stroke }, children })),
): readonly SvgElement[] {
  const [{ align, weight }] = strokes;
  // Under an opaque fill a stroke outside is a wider one along the outline, and no seam shows between the two.
  if (strokes.length === 1 && align === 'OUTSIDE' && node.fills.some(isOpaque)) {
    const wide = svgStroke(context, { ...node, strokes: [{ ...strokes[0], weight: 2 * weight }] });
    const below = withStroke(wide);
    const isOneColor = below.every(({ attrs, look = attrs }) => look.fill === look.stroke);
    return isOneColor ? below : [...below, ...shapes];
  }
  const areas = strokes.flatMap((stroke) => {
    const fill = svgFill(context, stroke, node);
    const area = fill && strokeArea(context, node, stroke);
    return area?.d ? [makeSvgElement('path', { d: area.d, 'fill-rule': fillRule(area), ...fill })] : [];
  });
  return [...shapes, ...areas];
}

function strokeArea({ outlines }: SvgExportContext, node: DesignNode, stroke: Stroke): StrokeArea | undefined {
  // That of a text lies on both sides of its letters, of which the canvas shows one.
  const isWhole = node.type !== 'TEXT' || stroke.align === 'CENTER';
  // An open line has no inside, and is drawn as its file has it.
  if (isWhole && node.strokeGeometry.length && (!node.fillGeometry.length || hasNoArea(node)) && !isLine(node))
    return {
      d: node.strokeGeometry.map(({ commandsBlob }) => geometryBlobToSVGPath(commandsBlob)).join(''),
      windingRule: 'NONZERO',
    };
  // What lies in the layer has strokes of its own.
  const type = node.childIds.length && node.type !== 'BOOLEAN_OPERATION' ? 'RECTANGLE' : node.type;
  const shown: Stroke = isLine(node) ? { ...stroke, align: 'CENTER' } : stroke;
  return outlines?.stroke({ ...node, type, fills: [], strokes: [shown] });
}

/** A box or an ellipse whose edge lies in the middle of its stroke: it looks the same and stays one shape, unless the fill shows between dashes. */
function movedOntoStroke(
  context: SvgExportContext,
  node: DesignNode,
  [stroke, ...others]: readonly Stroke[],
): readonly SvgElement[] | undefined {
  const isPlain = boxNodeTypes.has(node.type) && !node.arcData && !usesSmoothCorners(node);
  const isSimple = isPlain && node.fills.every(({ type }) => type === 'SOLID');
  const inset = ((stroke.align === 'INSIDE' ? 1 : -1) * stroke.weight) / 2;
  if (
    others.length ||
    stroke.dashPattern?.length ||
    !isOpaque(stroke) ||
    !isSimple ||
    Math.min(node.width, node.height) <= 2 * inset
  )
    return undefined;
  const radius = (own: number) => (own > 0 ? Math.max(0, own - inset) : 0);
  const moved: DesignNode = {
    ...node,
    width: node.width - 2 * inset,
    height: node.height - 2 * inset,
    cornerRadius: radius(node.cornerRadius),
    topLeftRadius: radius(node.topLeftRadius),
    topRightRadius: radius(node.topRightRadius),
    bottomRightRadius: radius(node.bottomRightRadius),
    bottomLeftRadius: radius(node.bottomLeftRadius),
  };
  const shapes = svgFillElements(context, moved, svgStroke(context, moved));
  return [makeSvgElement('g', { transform: `translate(${inset}, ${inset})` }, ...shapes)];
}
