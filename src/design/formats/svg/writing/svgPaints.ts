import { bytesToBase64, withoutPictureNotes } from '#basics';
import {
  type AffineTransform,
  applyAffine,
  type BlendMode,
  type DesignNode,
  endCap,
  gradientSize,
  type IconTint,
  imageFillMatrix,
  invertAffine,
  isIdentityAffine,
  type Paint,
  type Rect,
  rectCorners,
  roundTo,
  type Size,
} from '#design/scene';
import { sniffImageMime } from '../../fig/images/imageBytes';
import { findPictureSize } from '../../fig/images/imageLimits';
import { boxNodeTypes } from './boxNodeTypes';
import { angularAreas, areaPattern, diamondAreas } from './gradientPatterns';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import {
  type EmbeddedImage,
  nextSvgDefId,
  type SvgExportContext,
  type SvgPicture,
  svgColor,
  svgOpacity,
} from './SvgExportContext';

/** What fills a shape; nothing for a paint that isn't shown or that SVG can't show. */
export function svgFill(
  context: SvgExportContext,
  paint: Paint | undefined,
  node: DesignNode,
): SvgAttributes | undefined {
  if (!paint?.visible) return undefined;
  const { type, color, opacity, blendMode } = paint;
  const style = blendStyle(blendMode);
  if (type === 'SOLID' || type === 'NOISE' || type === 'CUSTOM') {
    const fill = isTinted(context, node, 'fill') ? 'currentColor' : svgColor(context, color);
    return { fill, 'fill-opacity': svgOpacity(opacity), style };
  }
  const definition = type === 'IMAGE' ? imagePattern(context, paint, node) : gradientDefinition(context, paint, node);
  if (definition === undefined) return undefined;
  // Some programs know no patterns but those of pictures.
  const [stop] = type === 'GRADIENT_ANGULAR' || type === 'GRADIENT_DIAMOND' ? (paint.gradientStops ?? []) : [];
  const fallback = stop ? ` ${svgColor(context, stop.color)}` : '';
  return { fill: `url(#${definition})${fallback}`, 'fill-opacity': svgOpacity(opacity), style };
}

/** Nothing for what is blended as usual, and for what browsers don't know. */
export function blendStyle(mode: BlendMode = 'NORMAL'): string | null {
  return blendModes.has(mode) ? `mix-blend-mode: ${mode.toLowerCase().replace('_', '-')}` : null;
}

const blendModes: ReadonlySet<BlendMode> = new Set([
  'DARKEN',
  'MULTIPLY',
  'COLOR_BURN',
  'LIGHTEN',
  'SCREEN',
  'COLOR_DODGE',
  'OVERLAY',
  'SOFT_LIGHT',
  'HARD_LIGHT',
  'DIFFERENCE',
  'EXCLUSION',
  'HUE',
  'SATURATION',
  'COLOR',
  'LUMINOSITY',
] as const);

/** The same for the outline, with how it is drawn. */
export function svgStroke(context: SvgExportContext, node: DesignNode): SvgAttributes {
  const stroke = node.strokes.find(({ visible }) => visible);
  if (!stroke) return {};
  const { color, opacity, weight, join = node.strokeJoin, dashPattern = [] } = stroke;
  const cap = endCap(node, stroke) ?? 'NONE';
  const paint = stroke.type === 'SOLID' ? undefined : svgFill(context, stroke, node)?.fill;
  return {
    stroke: paint ?? (isTinted(context, node, 'stroke') ? 'currentColor' : svgColor(context, color)),
    'stroke-width': roundTo(weight, 2),
    'stroke-opacity': svgOpacity(opacity),
    'stroke-linecap': caps[cap] ?? (cap === 'NONE' ? null : 'butt'),
    'stroke-linejoin': join === 'MITER' ? null : join.toLowerCase(),
    'stroke-miterlimit': join === 'MITER' && node.strokeMiterLimit !== 4 ? node.strokeMiterLimit : null,
    'stroke-dasharray': dashPattern.length ? dashPattern.map((length) => roundTo(length, 2)).join(' ') : null,
  };
}

function isTinted({ tint }: SvgExportContext, node: DesignNode, kind: IconTint): boolean {
  return tint?.(node).includes(kind) ?? false;
}

const caps: Readonly<Record<string, string | undefined>> = { ROUND: 'round', SQUARE: 'square' };

function gradientDefinition(context: SvgExportContext, paint: Paint, node: DesignNode): string | undefined {
  const { type, gradientStops, gradientTransform } = paint;
  if (!type.startsWith('GRADIENT') || !gradientStops?.length || !gradientTransform) return undefined;
  const inverse = invertAffine(gradientTransform);
  const stops = gradientStops.map(({ color, position }) =>
    makeSvgElement('stop', {
      offset: `${roundTo(position * 100, 2)}%`,
      'stop-color': svgColor(context, color),
      'stop-opacity': svgOpacity(color.a),
    }),
  );
  if (type === 'GRADIENT_ANGULAR' || type === 'GRADIENT_DIAMOND') {
    const box = boxAround(node);
    const reach = reachOver(box, node, gradientTransform);
    const areas =
      type === 'GRADIENT_ANGULAR' ? angularAreas(context, gradientStops, reach) : diamondAreas(context, stops, reach);
    return areaPattern(context, box, matrixText(inverse, gradientSize(node)), areas);
  }
  const id = nextSvgDefId(context, 'grad');
  const isBox = fillsItsBox(node, paint);
  const unitBox = {
    gradientUnits: isBox ? 'objectBoundingBox' : 'userSpaceOnUse',
    gradientTransform:
      isBox && isIdentityAffine(inverse)
        ? null
        : matrixText(inverse, isBox ? { width: 1, height: 1 } : gradientSize(node)),
  };
  const [tag, shape] =
    type === 'GRADIENT_LINEAR'
      ? ['linearGradient', { x1: 0, y1: 0.5, x2: 1, y2: 0.5 }]
      : ['radialGradient', { cx: 0.5, cy: 0.5, r: 0.5 }];
  context.defs.push(makeSvgElement(tag, { id, ...shape, ...unitBox }, ...stops));
  return id;
}

/** From the unit square to a box. */
function matrixText({ m00, m10, m01, m11, m02, m12 }: AffineTransform, { width, height }: Size): string {
  const toBox = [m00 * width, m10 * height, m01 * width, m11 * height, m02 * width, m12 * height];
  return `matrix(${toBox.map((value) => roundTo(value, 6)).join(' ')})`;
}

/** With its strokes, and what sticks out of it. */
function boxAround({ width, height, strokes }: DesignNode): Rect {
  const margin = Math.ceil(Math.max(width, height) / 2 + 4 * Math.max(0, ...strokes.map(({ weight }) => weight)));
  return { x: -margin, y: -margin, width: Math.ceil(width) + 2 * margin, height: Math.ceil(height) + 2 * margin };
}

/** How far the corners of a box are from the middle of the gradient, in its own unit square. */
function reachOver(box: Rect, node: DesignNode, gradientTransform: AffineTransform): number {
  const { width, height } = gradientSize(node);
  const distances = rectCorners(box).map((corner) => {
    const { x, y } = applyAffine(gradientTransform, { x: corner.x / width, y: corner.y / height });
    return Math.hypot(x - 0.5, y - 0.5);
  });
  return roundTo(Math.max(...distances), 3);
}

/** Whether what the paint covers is as large as the layer. Letters, stars and strokes aren't, and yet its colours run over the whole layer. */
function fillsItsBox({ type, arcData, fills }: DesignNode, paint: Paint): boolean {
  return boxNodeTypes.has(type) && !arcData && fills.includes(paint);
}

/** A pattern that shows a picture as the paint places it in the box. Each picture is in the document once, whatever shows it. */
function imagePattern(context: SvgExportContext, paint: Paint, node: DesignNode): string | undefined {
  const { imageHash = '', imageScaleMode } = paint;
  const image = embeddedImage(context, imageHash);
  if (!image) return undefined;
  const [a, b, x, c, d, y] = imageFillMatrix(paint, node, image.width, image.height);
  const transform = `matrix(${[a, c, b, d, x, y].map((value) => roundTo(value, 6)).join(' ')})`;
  const isTiled = imageScaleMode === 'TILE';
  // Tiles have the picture's own size, everything else that of the box. Measured by that, turned pictures lie elsewhere in some programs.
  const tile = {
    patternUnits: 'userSpaceOnUse',
    ...(isTiled
      ? { width: image.width, height: image.height, patternTransform: transform }
      : { width: roundTo(node.width, 6), height: roundTo(node.height, 6) }),
  };
  const key = [image.id, ...Object.values(tile), isTiled || transform].join();
  const known = context.patternIds.get(key);
  if (known) return known;
  const id = nextSvgDefId(context, 'img');
  context.patternIds.set(key, id);
  const shown = makeSvgElement('use', { 'xlink:href': `#${image.id}`, transform: isTiled ? null : transform });
  context.defs.push(makeSvgElement('pattern', { id, ...tile }, shown));
  return id;
}

function embeddedImage(context: SvgExportContext, hash: string): EmbeddedImage | undefined {
  const known = context.images.get(hash);
  const bytes = context.graph.images.get(hash);
  if (known || !bytes) return known;
  const { width, height } = sizeOfImage(bytes);
  const image = { id: nextSvgDefId(context, 'img'), width, height };
  context.images.set(hash, image);
  const shown = context.smallPictures?.get(hash) ?? context.outlines?.image?.(bytes) ?? bytes;
  context.defs.push(makeSvgElement('image', { ...image, ...pictureLink(shown) }));
  return image;
}

/** A picture whose size nobody can read is stretched over whatever shows it. */
function sizeOfImage(bytes: Uint8Array): Size {
  return findPictureSize(bytes) ?? { width: 1, height: 1 };
}

/** A picture of its own, where it lies. */
export function pictureElement({ file, ...box }: SvgPicture): SvgElement {
  return makeSvgElement('image', { ...box, ...pictureLink(file) });
}

/** Many drawing programs know links with this prefix alone. Designs from before may have photos that tell where they were taken. */
function pictureLink(file: Uint8Array): SvgAttributes {
  const address = `data:${sniffImageMime(file)};base64,${bytesToBase64(withoutPictureNotes(file))}`;
  return { 'xlink:href': address, preserveAspectRatio: 'none' };
}
