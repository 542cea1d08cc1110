import { Matrix2D } from '#basics';
import {
  boundsOfPoints,
  boundsOfSubtrees,
  boundsToRect,
  type DesignNode,
  type Effect,
  getWorldMatrix,
  hasCornerRadius,
  type Paint,
  rectCorners,
  roundTo,
  unionBoundsPair,
} from '#design/scene';
import { boxNodeTypes } from './boxNodeTypes';
import { makeSvgElement, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext, svgColor, svgOpacity } from './SvgExportContext';
import { shadowGrowth, shapeStrength } from './shadowGrowth';

/** A filter that draws the layer with its shadows and blurs, or only these; nothing for a layer without any. */
export function svgEffectFilter(context: SvgExportContext, node: DesignNode, isWithLayer = true): string | undefined {
  if (!node.effects.length) return undefined;
  const all = node.effects.filter(({ visible, type }) => visible && type in roles);
  // The canvas blurs a layer once. Whatever has a filter is less sharp, also where that does nothing.
  const blur = all.find(({ type }) => !type.endsWith('SHADOW'));
  const shown = all.filter((effect) => effect.type.endsWith('SHADOW') || (effect === blur && effect.radius > 0));
  if (!shown.length) return undefined;
  const id = nextSvgDefId(context, 'fx');
  const shadows = shown.filter(({ type }) => type.endsWith('SHADOW'));
  const blurs = shown.filter((effect) => effect === blur);
  const layers = shadows.map((shadow, k) => ({ name: `shadow${k}`, isInside: shadow.type === 'INNER_SHADOW', shadow }));
  const isThin = shadows.length > 0 && shinesThrough(node);
  const shape = isThin ? 'shape' : 'SourceAlpha';
  const order = [
    ...layers.filter(({ isInside }) => !isInside).map(({ name }) => name),
    ...(isWithLayer ? ['SourceGraphic'] : []),
    ...layers.filter(({ isInside }) => isInside).map(({ name }) => name),
  ];
  const merge = order.map((name) => makeSvgElement('feMergeNode', { in: name }));
  const steps = [
    ...(isThin
      ? [makeSvgElement('feColorMatrix', { in: 'SourceAlpha', values: opaque(shapeStrength(node)), result: shape })]
      : []),
    ...layers.flatMap(({ name, shadow }) => shadowSteps(context, node, name, shadow, shape)),
    ...(layers.length ? [makeSvgElement('feMerge', {}, ...merge)] : []),
    ...blurs.flatMap((blur) => blurSteps(blur)),
  ];
  context.defs.push(makeSvgElement('filter', { id, ...region(context, node, shown), ...colors }, ...steps));
  return id;
}

/** What lies behind a layer is out of a filter's reach, so a background blur isn't written. */
const roles = { DROP_SHADOW: true, INNER_SHADOW: true, LAYER_BLUR: true, FOREGROUND_BLUR: true } as const;

const colors = { 'color-interpolation-filters': 'sRGB' };

/** Large enough for all that the layer shows, what lies in it included, and for what its effects make of that. */
function region({ graph, outlines }: SvgExportContext, node: DesignNode, effects: readonly Effect[]) {
  const reaches = effects.map(
    ({ radius, spread, offset }) => radius + Math.max(0, spread) + Math.hypot(offset.x, offset.y),
  );
  const reach = Math.ceil(Math.max(...reaches) * 1.5);
  const shown = boundsOfSubtrees(
    [node.id],
    (id) => graph.getNode(id),
    (id) => graph.getAbsolutePosition(id),
    outlines?.ink,
  );
  const toNode = Matrix2D.invert(getWorldMatrix(node, graph));
  const corners =
    shown && toNode ? rectCorners(boundsToRect(shown)).map((point) => Matrix2D.mapPoint(toNode, point)) : [];
  const own = { minX: 0, minY: 0, maxX: node.width, maxY: node.height };
  const { minX, minY, maxX, maxY } = unionBoundsPair(own, boundsOfPoints(corners)) ?? own;
  const box = { x: minX - reach, y: minY - reach, width: maxX - minX + 2 * reach, height: maxY - minY + 2 * reach };
  const rounded = Object.entries(box).map(([side, length]) => [side, roundTo(length, 2)]);
  return { filterUnits: 'userSpaceOnUse', ...Object.fromEntries(rounded) };
}

/** Blurs one after the other add up by their squares. Animations take none that is stronger than `strongestBlur`. */
function blurSteps({ radius }: Effect, result?: string): readonly SvgElement[] {
  const deviation = radius / 2;
  const count = Math.max(1, Math.ceil((deviation / strongestBlur) ** 2));
  return Array.from({ length: count }, (_, k) =>
    makeSvgElement('feGaussianBlur', {
      stdDeviation: roundTo(deviation / Math.sqrt(count), 2),
      ...(result && k === count - 1 && { result }),
    }),
  );
}

const strongestBlur = 128;

/** Whatever shines through a layer, its shadow is that of the whole shape. */
function shinesThrough({ fills }: DesignNode): boolean {
  const shown = fills.filter(({ visible }) => visible);
  return shown.length > 0 && shown.every(isFaint);
}

function isFaint({ type, opacity, gradientStops = [] }: Paint): boolean {
  if (type === 'SOLID') return opacity < 1;
  return type.startsWith('GRADIENT') && (opacity < 1 || gradientStops.some(({ color }) => color.a < 1));
}

/** Without a strength, wherever anything shows. That makes smooth edges hard. */
function opaque(strength = 127): string {
  return `0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 ${roundTo(strength, 3)} 0`;
}

/** Each shadow comes from the shape alone, so none throws one of its own. */
function shadowSteps(
  context: SvgExportContext,
  node: DesignNode,
  name: string,
  shadow: Effect,
  shape: string,
): readonly SvgElement[] {
  const { type, color, offset, showShadowBehindNode } = shadow;
  const isInside = type === 'INNER_SHADOW';
  const flood = { 'flood-color': svgColor(context, color), 'flood-opacity': svgOpacity(color.a) };
  return [
    makeSvgElement('feOffset', { in: shape, dx: roundTo(offset.x, 2), dy: roundTo(offset.y, 2) }),
    ...growingSteps(node, shadowGrowth(node, shadow)),
    ...blurSteps(shadow, `${name}Shape`),
    makeSvgElement('feFlood', flood),
    makeSvgElement('feComposite', { in2: `${name}Shape`, operator: isInside ? 'out' : 'in', result: name }),
    ...(isInside || showShadowBehindNode === false
      ? [makeSvgElement('feComposite', { in: name, in2: shape, operator: isInside ? 'in' : 'out', result: name })]
      : []),
  ];
}

/** Makes a shape wider on every side, or smaller below 0. */
function growingSteps(node: DesignNode, distance: number): readonly SvgElement[] {
  const reach = Math.abs(distance);
  if (!distance) return [];
  if (!isRound(node) || Math.min(node.width, node.height) < 2 * reach)
    return [makeSvgElement('feMorphology', { operator: distance > 0 ? 'dilate' : 'erode', radius: reach })];
  // `feMorphology` would make round corners square. A blurred edge is as dark everywhere at this distance, and is cut there.
  const share = distance > 0 ? 0.0668 : 0.9332;
  const steepness = 10.3 * reach;
  const cut = [steepness, 0.5 - share * steepness].map((value) => roundTo(value, 3)).join(' ');
  return [
    makeSvgElement('feGaussianBlur', { stdDeviation: roundTo(reach / 1.5, 2) }),
    makeSvgElement('feColorMatrix', { values: `0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 ${cut}` }),
  ];
}

/** Points, as those of a star, would get lost. */
function isRound(node: DesignNode): boolean {
  return node.type === 'ELLIPSE' || (boxNodeTypes.has(node.type) && hasCornerRadius(node));
}
