import { applyAffine, type DesignNode, invertAffine, isIdentityAffine, type Paint, roundTo } from '#design/scene';
import { sniffImageMime } from '../../fig/images/imageBytes';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext, svgColor, svgOpacity } from './SvgExportContext';

type Box = Pick<DesignNode, 'width' | 'height'>;

/** What fills a shape; nothing for a paint that isn't shown or that SVG can't show. */
export function svgFill(context: SvgExportContext, paint: Paint | undefined, box: Box): SvgAttributes | undefined {
  if (!paint?.visible) return undefined;
  const { type, color, opacity } = paint;
  if (type === 'SOLID') return { fill: svgColor(context, color), 'fill-opacity': svgOpacity(color.a, opacity) };
  const definition = type === 'IMAGE' ? imagePattern(context, paint, box) : gradientDefinition(context, paint, box);
  return definition === undefined ? undefined : { fill: `url(#${definition})`, 'fill-opacity': svgOpacity(opacity) };
}

/** The same for the outline, with how it is drawn. */
export function svgStroke(context: SvgExportContext, node: DesignNode): SvgAttributes {
  const stroke = node.strokes.find(({ visible }) => visible);
  if (!stroke) return {};
  const { color, opacity, weight, cap = 'NONE', join = 'MITER', dashPattern = [] } = stroke;
  const paint = stroke.type === 'SOLID' ? undefined : svgFill(context, stroke, node)?.fill;
  return {
    stroke: paint ?? svgColor(context, color),
    'stroke-width': weight,
    'stroke-opacity': paint ? svgOpacity(opacity) : svgOpacity(color.a, opacity),
    'stroke-linecap': caps[cap] ?? (cap === 'NONE' ? null : 'butt'),
    'stroke-linejoin': join === 'MITER' ? null : join.toLowerCase(),
    'stroke-dasharray': dashPattern.length ? dashPattern.map((length) => roundTo(length, 2)).join(' ') : null,
  };
}

const caps: Readonly<Record<string, string | undefined>> = { ROUND: 'round', SQUARE: 'square' };

function gradientDefinition(context: SvgExportContext, paint: Paint, box: Box): string | undefined {
  const { type, gradientStops, gradientTransform } = paint;
  if (!type.startsWith('GRADIENT') || !gradientStops?.length || !gradientTransform) return undefined;
  const id = nextSvgDefId(context, 'grad');
  const inverse = invertAffine(gradientTransform);
  const stops = gradientStops.map(({ color, position }) =>
    makeSvgElement('stop', {
      offset: `${roundTo(position * 100, 2)}%`,
      'stop-color': svgColor(context, color),
      'stop-opacity': svgOpacity(color.a),
    }),
  );
  const { m00, m10, m01, m11, m02, m12 } = inverse;
  const matrix = [m00, m10, m01, m11, m02, m12].map((value) => roundTo(value, 6)).join(' ');
  const unitBox = {
    gradientUnits: 'objectBoundingBox',
    gradientTransform: isIdentityAffine(inverse) ? null : `matrix(${matrix})`,
  };
  context.defs.push(makeSvgElement(...gradientShape(type, id, unitBox, inverse, box), ...stops));
  return id;
}

function gradientShape(
  type: Paint['type'],
  id: string,
  unitBox: SvgAttributes,
  inverse: Parameters<typeof applyAffine>[0],
  { width, height }: Box,
): [tag: string, attrs: SvgAttributes] {
  if (type === 'GRADIENT_LINEAR') return ['linearGradient', { id, x1: 0, y1: 0.5, x2: 1, y2: 0.5, ...unitBox }];
  if (type !== 'GRADIENT_ANGULAR') return ['radialGradient', { id, cx: 0.5, cy: 0.5, r: 0.5, ...unitBox }];
  // SVG has no gradient that runs round a point: the nearest is one that spreads from it.
  const { x, y } = applyAffine(inverse, { x: 0.5, y: 0.5 });
  const center = { cx: roundTo(x * width, 2), cy: roundTo(y * height, 2), r: Math.max(width, height) };
  return ['radialGradient', { id, ...center, gradientUnits: 'userSpaceOnUse' }];
}

/** A picture that many layers show at one size is embedded once. */
function imagePattern(context: SvgExportContext, paint: Paint, { width, height }: Box): string | undefined {
  const { imageHash = '', imageScaleMode } = paint;
  const bytes = context.graph.images.get(imageHash);
  if (!bytes) return undefined;
  const isWhole = imageScaleMode === 'FIT';
  const key = [imageHash, width, height, isWhole].join();
  const known = context.patternIds.get(key);
  if (known) return known;
  const id = nextSvgDefId(context, 'img');
  context.patternIds.set(key, id);
  context.defs.push(patternElement(id, bytes, { width, height }, isWhole));
  return id;
}

function patternElement(id: string, bytes: Uint8Array, { width, height }: Box, isWhole: boolean): SvgElement {
  const image = makeSvgElement('image', {
    href: `data:${sniffImageMime(bytes)};base64,${toBase64(bytes)}`,
    ...{ width, height, preserveAspectRatio: isWhole ? 'xMidYMid meet' : 'xMidYMid slice' },
  });
  return makeSvgElement('pattern', { id, patternUnits: 'objectBoundingBox', width: 1, height: 1 }, image);
}

function toBase64(bytes: Uint8Array): string {
  const pieces: string[] = [];
  // So many numbers still fit into one call.
  for (let start = 0; start < bytes.length; start += 0x8000)
    pieces.push(String.fromCharCode(...bytes.subarray(start, start + 0x8000)));
  return btoa(pieces.join(''));
}
