import { type Color, closedStops, type GradientStop, mixColors, type Point, type Rect, roundTo } from '#design/scene';
import { makeSvgElement, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext, svgColor, svgOpacity } from './SvgExportContext';

/** The areas that make up a gradient round a point, in the gradient's own unit square and as far as `reach` from its middle. */
export function angularAreas(
  context: SvgExportContext,
  gradientStops: readonly GradientStop[],
  reach: number,
): readonly SvgElement[] {
  const stops = closedStops(gradientStops);
  const radius = 1.01 * reach;
  const at = (turn: number): string => {
    const angle = 2 * Math.PI * turn;
    return [0.5 + radius * Math.cos(angle), 0.5 + radius * Math.sin(angle)].map((value) => roundTo(value, 4)).join(' ');
  };
  return stops.slice(1).flatMap((stop, k) => {
    const { position: start, color } = stops[k];
    const length = stop.position - start;
    const steps = isSame(color, stop.color) ? Math.ceil(length * 8) : Math.ceil(length * finest);
    return Array.from({ length: steps }, (_, step) => {
      const [from, to] = [step, step + 1].map((each) => start + (length * each) / steps);
      return area(context, `M0.5 0.5L${at(from)}L${at(to)}Z`, mixColors(color, stop.color, (step + 0.5) / steps));
    });
  });
}

/** Into how many colours a whole turn falls. */
const finest = 180;

function isSame(one: Color, other: Color): boolean {
  return one.r === other.r && one.g === other.g && one.b === other.b && one.a === other.a;
}

function area(context: SvgExportContext, d: string, color: Color): SvgElement {
  return makeSvgElement('path', { d, fill: svgColor(context, color), 'fill-opacity': svgOpacity(color.a) });
}

/** The same for a gradient whose colours are diamonds: one that runs straight in each quarter. */
export function diamondAreas(
  context: SvgExportContext,
  stops: readonly SvgElement[],
  reach: number,
): readonly SvgElement[] {
  const shared = nextSvgDefId(context, 'grad');
  context.defs.push(makeSvgElement('linearGradient', { id: shared }, ...stops));
  return quarters.map(({ x, y }) => {
    const id = nextSvgDefId(context, 'grad');
    const end = { x2: 0.5 + x / 4, y2: 0.5 + y / 4 };
    const place = { x1: 0.5, y1: 0.5, ...end, gradientUnits: 'userSpaceOnUse' };
    context.defs.push(makeSvgElement('linearGradient', { id, 'xlink:href': `#${shared}`, ...place }));
    const corner = { x: x < 0 ? 0.5 - reach : 0.5, y: y < 0 ? 0.5 - reach : 0.5 };
    return makeSvgElement('rect', { ...corner, width: reach, height: reach, fill: `url(#${id})` });
  });
}

const quarters: readonly Point[] = [
  { x: 1, y: 1 },
  { x: -1, y: 1 },
  { x: -1, y: -1 },
  { x: 1, y: -1 },
];

/** A pattern that shows the areas once, over all of `box`. */
export function areaPattern(
  context: SvgExportContext,
  { x, y, width, height }: Rect,
  transform: string,
  areas: readonly SvgElement[],
): string {
  const id = nextSvgDefId(context, 'grad');
  const tile = { id, patternUnits: 'userSpaceOnUse', x, y, width, height, viewBox: [x, y, width, height].join(' ') };
  // Smoothed edges would show the seams.
  const shown = makeSvgElement('g', { transform, 'shape-rendering': 'crispEdges' }, ...areas);
  context.defs.push(makeSvgElement('pattern', tile, shown));
  return id;
}
