/*
 * Turns a layer into SVG shapes in the layer's own coordinates, with the origin at its top left
 * corner. The caller hands over finished stroke attributes, while fills are made here from the
 * layer's paints, which may add definitions to the context. Control first splits off strokes that
 * need a path of their own, then areas with their own fills, then borders that differ by side.
 * What remains goes by node type to an SVG primitive or to path data. Later elements paint over
 * earlier ones, so strokes come last.
 */
import {
  applyVectorCornerRounding,
  cornerRadii,
  type DesignNode,
  type GeometryPath,
  hasNoArea,
  lineEnds,
  looseSegments,
  networkWithRadii,
  type Paint,
  pathCommandsToData,
  polygonPointsAttribute,
  roundTo,
  shareOutside,
  smoothBoxPath,
  smoothCornerPath,
  strokeLines,
  strokeLinesToPathData,
  usesSmoothCorners,
  vectorNetworkToSVGPaths,
} from '#design/scene';
import { geometryBlobToSVGPath } from './geometryBlobToSVGPath';
import { makeSvgShape, type SvgAttributes, type SvgElement } from './SvgElement';
import type { SvgExportContext } from './SvgExportContext';
import { svgFill } from './svgPaints';

/** A layer's own shape once for each of its fills, the stroke on the last. */
export function svgFillElements(
  context: SvgExportContext,
  node: DesignNode,
  stroke: SvgAttributes,
): readonly SvgElement[] {
  if (node.type === 'GROUP') return [];
  // Strokes that leave the edges go into one path above the fills. The call below passes an empty
  // stroke, so this test fails the second time and the recursion ends after one step.
  const lines = stroke.stroke ? linesBesideEdges(node) : null;
  if (lines) {
    const line = makeSvgShape('path', { d: lines, fill: 'none' }, stroke);
    return [...svgFillElements(context, node, {}), line];
  }
  if (hasNoArea(node)) return [];
  const rounded = applyVectorCornerRounding(node);
  if (rounded.fillGeometry.some(({ fills }) => fills)) return regionElements(context, rounded, stroke);
  const fills = node.fills.map((fill) => svgFill(context, fill, node)).filter((fill) => fill !== undefined);
  if (!fills.length && !stroke.stroke) return [];
  if (node.independentStrokeWeights && stroke.stroke)
    return [...fills.flatMap((fill) => svgShapeElements(rounded, fill, {})), ...borderElements(node, stroke)];
  // Without a fill the shape is still needed to carry the stroke, and SVG would paint it black if
  // no fill were named.
  const painted: readonly SvgAttributes[] = fills.length ? fills : [{ fill: 'none' }];
  // On an earlier copy, the next fill would cover the inner half of the stroke, and a translucent
  // stroke on several copies would add up.
  return painted.flatMap((fill, k) => svgShapeElements(rounded, fill, k === painted.length - 1 ? stroke : {}));
}

/** Where the strokes of a vector run, unless that is along the edges of its areas. */
function linesBesideEdges(node: DesignNode): string | null {
  const network = node.type === 'VECTOR' ? networkWithRadii(node) : null;
  if (!network?.segments.length || !(network.regions.length || node.fillGeometry.length)) return null;
  // The stroke can stay on the filled shape if its lines are all closed and no loose segment lies
  // beside the regions. A square region with an extra diagonal inside fails this, so the whole
  // network is stroked as a separate path.
  const isAround = !hasNoArea(node) && strokeLines(network).every(({ closed }) => closed);
  const hasOthers = network.regions.length > 0 && looseSegments(network).length > 0;
  return isAround && !hasOthers ? null : strokeLinesToPathData(network);
}

/** Borders that differ by side, each as long as its side. */
function borderElements(node: DesignNode, stroke: SvgAttributes): readonly SvgElement[] {
  const { width, height, borderTopWeight, borderRightWeight, borderBottomWeight, borderLeftWeight } = node;
  const outside = shareOutside(node.strokes.find(({ visible }) => visible)?.align ?? 'INSIDE');
  // With a share of 0.5 outside, a width of 100 and a right weight of 4, the right border starts
  // at 98 and ends at 102.
  const sides = [
    { y: -outside * borderTopWeight, width, height: borderTopWeight },
    { x: width - (1 - outside) * borderRightWeight, width: borderRightWeight, height },
    { y: height - (1 - outside) * borderBottomWeight, width, height: borderBottomWeight },
    { x: -outside * borderLeftWeight, width: borderLeftWeight, height },
  ];
  // The borders are filled rectangles, so the stroke's colour and opacity move to the fill.
  const fill = { fill: stroke.stroke, 'fill-opacity': stroke['stroke-opacity'] };
  return sides
    .filter((side) => side.width > 0 && side.height > 0)
    .map((side) => {
      const rounded = Object.entries(side).map(([name, length]) => [name, roundTo(length, 2)]);
      return makeSvgShape('rect', Object.fromEntries(rounded), fill);
    });
}

/** A vector whose areas have fills of their own. */
function regionElements(context: SvgExportContext, node: DesignNode, stroke: SvgAttributes): readonly SvgElement[] {
  // An area without a list takes the layer's fills, but an empty list counts as its own and leaves
  // the area unpainted.
  const paintsOf = ({ fills }: GeometryPath): readonly Paint[] => fills ?? node.fills;
  const filled = node.fillGeometry.flatMap((path) =>
    paintsOf(path).flatMap((paint) => {
      const fill = svgFill(context, paint, node);
      return fill ? pathElements([path], fill) : [];
    }),
  );
  // The outline follows after all areas, so that no neighbouring area covers part of it.
  return stroke.stroke ? [...filled, ...pathElements(node.fillGeometry, { fill: 'none', ...stroke })] : filled;
}

function pathElements(paths: readonly GeometryPath[], attrs: SvgAttributes): readonly SvgElement[] {
  return paths.flatMap(({ commandsBlob, windingRule }) => {
    const d = geometryBlobToSVGPath(commandsBlob);
    // A path without data gives no element. The vector case below relies on this: an empty result
    // sends it on to the network or the stroke's area.
    return d ? [makeSvgShape('path', { d, 'fill-rule': fillRule({ windingRule }) }, attrs)] : [];
  });
}

/** Nothing for the usual one, and for lines that surround nothing. */
export function fillRule(area: Pick<GeometryPath, 'windingRule'> | undefined): string | null {
  return area?.windingRule === 'EVENODD' ? 'evenodd' : null;
}

export function svgShapeElements(node: DesignNode, fill: SvgAttributes, stroke: SvgAttributes): readonly SvgElement[] {
  const { type, width, height, arcData, cornerRadius, fillGeometry, strokeGeometry, vectorNetwork } = node;
  const attrs = stroke.stroke ? { ...fill, ...stroke } : fill;
  switch (type) {
    case 'ELLIPSE': {
      if (arcData) return [makeSvgShape('path', { d: arcPathData(node) }, attrs)];
      const center = { cx: roundTo(width / 2, 2), cy: roundTo(height / 2, 2) };
      // The box begins at zero, so its centre is also its radii: a width of 25 gives 12.5 for
      // both.
      return [makeSvgShape('ellipse', { ...center, rx: center.cx, ry: center.cy }, attrs)];
    }
    case 'LINE': {
      const ends = lineEnds(node).map((end) => [roundTo(end.x, 2), roundTo(end.y, 2)]);
      const [[x1, y1], [x2, y2]] = ends;
      return [makeSvgShape('line', { x1, y1, x2, y2 }, stroke)];
    }
    case 'STAR':
    case 'POLYGON':
      if (cornerRadius > 0) return [makeSvgShape('path', { d: pathCommandsToData(smoothCornerPath(node)) }, attrs)];
      return [makeSvgShape('polygon', { points: polygonPointsAttribute(node) }, attrs)];
    case 'VECTOR':
    case 'BOOLEAN_OPERATION': {
      const outlines = pathElements(fillGeometry, attrs);
      if (outlines.length) return outlines;
      // Some vectors of files have only the area that their stroke covers.
      if (!vectorNetwork)
        return stroke.stroke
          ? pathElements(strokeGeometry, { fill: stroke.stroke, 'fill-opacity': stroke['stroke-opacity'] })
          : [];
      // Path and region are matched by index. A network without regions has none to look up, which
      // fillRule accepts.
      return vectorNetworkToSVGPaths(vectorNetwork).map((d, k) =>
        makeSvgShape('path', { d, 'fill-rule': fillRule(vectorNetwork.regions[k]) }, attrs),
      );
    }
    default:
      return [boxElement(node, attrs)];
  }
}

/** The outline of a frame, as it also clips what lies in it. */
export function boxElement(node: DesignNode, attrs: SvgAttributes): SvgElement {
  const { width, height, cornerRadius, independentCorners } = node;
  if (usesSmoothCorners(node)) return makeSvgShape('path', { d: pathCommandsToData(smoothBoxPath(node)) }, attrs);
  // An SVG would begin the dashes of a round box elsewhere.
  const isDashed = cornerRadius > 0 && attrs['stroke-dasharray'];
  if (independentCorners || isDashed) return makeSvgShape('path', { d: roundedRectPathData(node) }, attrs);
  const size = { width: roundTo(width, 2), height: roundTo(height, 2) };
  // A browser would take half of each side, and make an ellipse of round ends.
  const radius = cornerRadius > 0 ? roundTo(Math.min(cornerRadius, width / 2, height / 2), 2) : null;
  // A box of 100 by 20 with a radius of 30 gets 10 both ways, so its ends are half circles.
  return makeSvgShape('rect', { ...size, rx: radius, ry: radius }, attrs);
}

const numbers = (...values: readonly number[]) => values.map((value) => roundTo(value, 2)).join(' ');

function roundedRectPathData(node: DesignNode): string {
  const { width: w, height: h } = node;
  const radii = cornerRadii(node);
  // Where two of them are longer than their side, all shrink alike.
  const room = radii.map((radius, k) => (k % 2 ? h : w) / (radius + radii[(k + 1) % 4] || 1));
  // The radii run clockwise from the top left, and the tightest side decides. In a box of 100 by
  // 40 with four radii of 30, the short sides allow 40 / 60, so all become 20.
  const [tl, tr, br, bl] = radii.map((radius) => radius * Math.min(1, ...room));
  const corner = (radius: number, x: number, y: number) =>
    radius > 0 ? `A${numbers(radius, radius, 0, 0, 1, x, y)}` : '';
  return [
    `M${numbers(0, h - bl)}L${numbers(0, tl)}${corner(tl, tl, 0)}`,
    `L${numbers(w - tr, 0)}${corner(tr, w, tr)}`,
    `L${numbers(w, h - br)}${corner(br, w - br, h)}`,
    `L${numbers(bl, h)}${corner(bl, 0, h - bl)}Z`,
  ].join('');
}

/** A pie, an arc or a ring. */
function arcPathData({ width, height, arcData }: DesignNode): string {
  const { startingAngle: start, endingAngle: end, innerRadius = 0 } = arcData ?? { startingAngle: 0, endingAngle: 0 };
  const [cx, cy] = [width / 2, height / 2];
  // Angles are in radians from the right, growing clockwise as y points down. The share scales the
  // distance from the centre, with 1 on the outer edge.
  const at = (angle: number, share: number) =>
    [cx + cx * share * Math.cos(angle), cy + cy * share * Math.sin(angle)] as const;
  const turn = end - start;
  // Measured without its sign, so a full turn backwards counts too. The tolerance catches angles
  // that rounding left just short of a full turn.
  const isWhole = Math.abs(turn) >= 2 * Math.PI - 0.001;
  /** In two halves: an arc that ends where it begins is none. */
  const arc = (from: number, to: number, share: number) =>
    [(from + to) / 2, to]
      .map((angle) => `A${numbers(cx * share, cy * share, 0, 0, to > from ? 1 : 0, ...at(angle, share))}`)
      .join('');
  const outer = `M${numbers(...at(start, 1))}${arc(start, end, 1)}`;
  if (innerRadius <= 0) return isWhole ? `${outer}Z` : `${outer}L${numbers(cx, cy)}Z`;
  // The inner edge runs back from end to start, against the outer one, so the usual winding rule
  // leaves the hole empty. It begins with bare coordinates because the next line puts either a
  // move or a line before them.
  const inner = `${numbers(...at(end, innerRadius))}${arc(end, start, innerRadius)}Z`;
  // A whole ring is two closed outlines. For half a ring of 100 by 100 with an inner share of 0.5,
  // the outer arc ends at 0 50, a line leads to 25 50, and the inner arc returns to 75 50, where
  // closing draws the last edge.
  return isWhole ? `${outer}ZM${inner}` : `${outer}L${inner}`;
}
