/*
 * Converts the paints, strokes and effects of a file's records into those of the scene, with a
 * default for much of what a record leaves out. Each paint goes through convertFigPaint, which
 * adds gradient and picture fields by the paint's type and pattern fields wherever they are
 * present. Strokes are such paints with the node's common settings laid over them. No record is
 * changed, but some results share objects with theirs, so neither side may be altered in place.
 */
import {
  type AffineTransform,
  bytesToHex,
  type Color,
  type Effect,
  type Paint,
  type Stroke,
  type StrokeAlign,
} from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

/** Opaque black when missing. A whole one, as files have them, is shared with its record. */
export function readFigColor(color: Partial<Fig.Color> = {}): Color {
  const { r = 0, g = 0, b = 0, a = 1 } = color;
  return isWhole(color) ? color : { r, g, b, a };
}

/**
 * Asks for the keys and not their values, so a channel of 0 counts as present. A color of { r: 1 }
 * alone fails and becomes a new one with g and b at 0 and a at 1.
 */
function isWhole(color: Partial<Fig.Color>): color is Fig.Color {
  return 'r' in color && 'g' in color && 'b' in color && 'a' in color;
}

/** What isn't read stays in the node's source, from where it goes back to the file. */
export function convertFigPaint(paint: Fig.Paint): Paint {
  // The type is settled first because the spreads below depend on it: a paint without one is solid
  // and gets neither gradient nor picture fields.
  const { type = 'SOLID', color, opacity = 1, visible = true, blendMode = 'NORMAL' } = paint;
  return {
    type,
    color: readFigColor(color),
    opacity,
    visible,
    blendMode,
    ...(type.startsWith('GRADIENT') && readGradient(paint)),
    ...(type === 'IMAGE' && readImage(paint)),
    ...readPattern(paint),
  };
}

function readGradient({ stops, transform }: Fig.Paint): Partial<Paint> {
  // Without stops the transform is dropped as well, and the paint keeps nothing of its gradient
  // but the type.
  if (!stops) return {};
  return {
    gradientStops: stops.map(({ color, position }) => ({ color: readFigColor(color), position })),
    ...(transform && { gradientTransform: copyTransform(transform) }),
  };
}

function readImage({ image, imageScaleMode = 'FILL', transform }: Fig.Paint): Partial<Paint> {
  // Spreading undefined adds nothing, so a picture without a hash has no imageHash key at all,
  // while the scale mode is always given.
  return {
    ...(image?.hash && { imageHash: hashText(image.hash) }),
    imageScaleMode,
    ...(transform && { imageTransform: copyTransform(transform) }),
  };
}

/** A hash that was read before is text already. */
function hashText(hash: Uint8Array | string): string {
  return typeof hash === 'string' ? hash : bytesToHex(hash);
}

/**
 * Takes just the six numbers, so the paint doesn't share the record's matrix or carry along what
 * else may be on it.
 */
function copyTransform({ m00, m01, m02, m10, m11, m12 }: AffineTransform): AffineTransform {
  return { m00, m01, m02, m10, m11, m12 };
}

const patternFields = [
  'patternSpacing',
  'patternTileType',
  'verticalAlignment',
  'horizontalAlignment',
  'noiseType',
  'density',
  'noiseSize',
] as const;

function readPattern(paint: Fig.Paint): Partial<Paint> {
  const { sourceNodeId, scale, spacing, customEffectId } = paint;
  // Comparing with undefined keeps zeros: a density of 0 is copied, while a scale of 0 fails the
  // truth test below and is left out.
  const copied = patternFields.filter((field) => paint[field] !== undefined).map((field) => [field, paint[field]]);
  return {
    ...(sourceNodeId && { sourceNodeId: guidToString(sourceNodeId) }),
    ...(scale && { scale }),
    ...(spacing && { spacing }),
    ...Object.fromEntries(copied),
    ...(customEffectId?.guid && { customEffectId: guidToString(customEffectId.guid) }),
  };
}

export function convertFigPaints(paints: readonly Fig.Paint[] = []): readonly Paint[] {
  return paints.map(convertFigPaint);
}

export function readStrokeAlign(align: unknown): StrokeAlign {
  return align === 'INSIDE' || align === 'OUTSIDE' ? align : 'CENTER';
}

/** A file's stroke is a paint alone; the rest is said once for the whole node. */
export function convertFigStrokes(
  paints: readonly Fig.Paint[] | undefined,
  settings: Pick<Stroke, 'weight' | 'align' | 'cap' | 'join' | 'dashPattern'>,
): readonly Stroke[] {
  // The settings come last and would win over a paint's field of the same name. All strokes share
  // one dash pattern array.
  return convertFigPaints(paints).map((paint) => ({ ...paint, ...settings }));
}

export function convertFigEffects(effects: readonly Fig.Effect[] = []): readonly Effect[] {
  return effects.map(
    ({
      type = 'DROP_SHADOW',
      color,
      offset = { x: 0, y: 0 },
      radius = 0,
      spread = 0,
      visible = true,
      blendMode = 'NORMAL',
      showShadowBehindNode = true,
    }) => ({
      type,
      color: readFigColor(color),
      offset,
      radius,
      spread,
      visible,
      blendMode,
      showShadowBehindNode,
    }),
  );
}
