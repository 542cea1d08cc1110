import { bytesToBase64 } from '#basics';
import {
  applyAffine,
  type BlendMode,
  type DesignNode,
  type IconTint,
  imageFillMatrix,
  invertAffine,
  isIdentityAffine,
  type Paint,
  roundTo,
  type Size,
} from '#design/scene';
import { sniffImageMime } from '../../fig/images/imageBytes';
import { findPictureSize } from '../../fig/images/imageLimits';
import { boxNodeTypes } from './boxNodeTypes';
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
  return { fill: `url(#${definition})`, 'fill-opacity': svgOpacity(opacity), style };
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
  const { color, opacity, weight, cap = node.strokeCap, join = node.strokeJoin, dashPattern = [] } = stroke;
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
  const id = nextSvgDefId(context, 'grad');
  const inverse = invertAffine(gradientTransform);
  const stops = gradientStops.map(({ color, position }) =>
    makeSvgElement('stop', {
      offset: `${roundTo(position * 100, 2)}%`,
      'stop-color': svgColor(context, color),
      'stop-opacity': svgOpacity(color.a),
    }),
  );
  const isBox = fillsItsBox(node, paint);
  const { width, height } = isBox ? { width: 1, height: 1 } : node;
  const { m00, m10, m01, m11, m02, m12 } = inverse;
  const toBox = [m00 * width, m10 * height, m01 * width, m11 * height, m02 * width, m12 * height];
  const unitBox = {
    gradientUnits: isBox ? 'objectBoundingBox' : 'userSpaceOnUse',
    gradientTransform:
      isBox && isIdentityAffine(inverse) ? null : `matrix(${toBox.map((value) => roundTo(value, 6)).join(' ')})`,
  };
  context.defs.push(makeSvgElement(...gradientShape(type, id, unitBox, inverse, node), ...stops));
  return id;
}

/** Whether what the paint covers is as large as the layer. Letters, stars and strokes aren't, and yet its colours run over the whole layer. */
function fillsItsBox({ type, arcData, fills }: DesignNode, paint: Paint): boolean {
  return boxNodeTypes.has(type) && !arcData && fills.includes(paint);
}

function gradientShape(
  type: Paint['type'],
  id: string,
  unitBox: SvgAttributes,
  inverse: Parameters<typeof applyAffine>[0],
  { width, height }: Size,
): [tag: string, attrs: SvgAttributes] {
  if (type === 'GRADIENT_LINEAR') return ['linearGradient', { id, x1: 0, y1: 0.5, x2: 1, y2: 0.5, ...unitBox }];
  if (type !== 'GRADIENT_ANGULAR') return ['radialGradient', { id, cx: 0.5, cy: 0.5, r: 0.5, ...unitBox }];
  // SVG has no gradient that runs round a point: the nearest is one that spreads from it.
  const { x, y } = applyAffine(inverse, { x: 0.5, y: 0.5 });
  const center = { cx: roundTo(x * width, 2), cy: roundTo(y * height, 2), r: Math.max(width, height) };
  return ['radialGradient', { id, ...center, gradientUnits: 'userSpaceOnUse' }];
}

/** A pattern that shows a picture as the paint places it in the box. Each picture is in the document once, whatever shows it. */
function imagePattern(context: SvgExportContext, paint: Paint, node: DesignNode): string | undefined {
  const { imageHash = '', imageScaleMode } = paint;
  const image = embeddedImage(context, imageHash);
  if (!image) return undefined;
  const [a, b, x, c, d, y] = imageFillMatrix(paint, node, image.width, image.height);
  const transform = `matrix(${[a, c, b, d, x, y].map((value) => roundTo(value, 6)).join(' ')})`;
  const isTiled = imageScaleMode === 'TILE';
  // Tiles have the picture's own size, everything else that of the box.
  const tile = isTiled
    ? { patternUnits: 'userSpaceOnUse', width: image.width, height: image.height, patternTransform: transform }
    : fillsItsBox(node, paint)
      ? { patternUnits: 'objectBoundingBox', width: 1, height: 1 }
      : { patternUnits: 'userSpaceOnUse', width: roundTo(node.width, 2), height: roundTo(node.height, 2) };
  const key = [image.id, ...Object.values(tile), isTiled || transform].join();
  const known = context.patternIds.get(key);
  if (known) return known;
  const id = nextSvgDefId(context, 'img');
  context.patternIds.set(key, id);
  const shown = makeSvgElement('use', { href: `#${image.id}`, transform: isTiled ? null : transform });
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
  const shown = context.smallPictures?.get(hash) ?? bytes;
  context.defs.push(makeSvgElement('image', { ...image, href: pictureAddress(shown), preserveAspectRatio: 'none' }));
  return image;
}

/** A picture whose size nobody can read is stretched over whatever shows it. */
function sizeOfImage(bytes: Uint8Array): Size {
  return findPictureSize(bytes) ?? { width: 1, height: 1 };
}

/** A picture of its own, where it lies. */
export function pictureElement({ file, ...box }: SvgPicture): SvgElement {
  return makeSvgElement('image', { ...box, href: pictureAddress(file), preserveAspectRatio: 'none' });
}

function pictureAddress(file: Uint8Array): string {
  return `data:${sniffImageMime(file)};base64,${bytesToBase64(file)}`;
}
