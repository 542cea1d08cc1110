import { applyInverseAffine, invertAffine } from '../geometry/affineTransforms';
import type { Point } from '../geometry/Point';
import type { AffineTransform, Paint, PaintType } from '../paints/Paint';

export type GradientType = Extract<PaintType, `GRADIENT_${string}`>;

export function isGradientPaintType(type: PaintType): type is GradientType {
  return type.startsWith('GRADIENT_');
}

/**
 * The transform of a linear gradient from `start` to `end`, `across` wide. All points of these functions count the node's box as one unit
 * each way.
 */
export function linearGradientTransform(start: Point, end: Point, across: Point): AffineTransform {
  return invertAffine({
    m00: end.x - start.x,
    m01: across.x,
    m02: start.x - across.x / 2,
    m10: end.y - start.y,
    m11: across.y,
    m12: start.y - across.y / 2,
  });
}

/** The same at a right angle on the node's real box, and `ratio` times as wide as long. */
export function linearGradientTransformForBox(
  start: Point,
  end: Point,
  boxWidth = 1,
  boxHeight = 1,
  ratio = boxHeight / boxWidth,
): AffineTransform {
  const along = { x: end.x - start.x, y: end.y - start.y };
  return linearGradientTransform(start, end, {
    x: (-along.y * boxHeight * ratio) / boxWidth,
    y: (along.x * boxWidth * ratio) / boxHeight,
  });
}

/** For gradients around a centre: the other points are where its two radii end. */
export function radialGradientTransform(center: Point, radiusX: Point, radiusY: Point): AffineTransform {
  const a = { x: 2 * (radiusX.x - center.x), y: 2 * (radiusX.y - center.y) };
  const b = { x: 2 * (radiusY.x - center.x), y: 2 * (radiusY.y - center.y) };
  return invertAffine({
    m00: a.x,
    m01: b.x,
    m02: center.x - (a.x + b.x) / 2,
    m10: a.y,
    m11: b.y,
    m12: center.y - (a.y + b.y) / 2,
  });
}

/** How a gradient lies on its node, in the numbers of the paint editor. */
export interface GradientParameters {
  /** Degrees. */
  readonly angle: number;
  /** Its length, 1 for the width of the node's box. */
  readonly scale: number;
  /** 0 to 1 across the box. */
  readonly centerX: number;
  readonly centerY: number;
}

export function getGradientParameters({ gradientTransform }: Paint): GradientParameters {
  if (!gradientTransform) return { angle: 0, scale: 1, centerX: 0.5, centerY: 0.5 };
  const { x: centerX, y: centerY } = applyInverseAffine(gradientTransform, { x: 0.5, y: 0.5 });
  const { m00, m10 } = invertAffine(gradientTransform);
  return { angle: (Math.atan2(m10 || 0, m00) * 180) / Math.PI, scale: Math.hypot(m00, m10), centerX, centerY };
}

/** The transform with some of the numbers changed. */
export function setGradientParameters(paint: Paint, changes: Partial<GradientParameters>): AffineTransform {
  const current = getGradientParameters(paint);
  const { angle, centerX, centerY } = { ...current, ...changes };
  const turn = ((angle - current.angle) * Math.PI) / 180;
  const factor = changes.scale === undefined ? 1 : current.scale / Math.max(0.01, changes.scale);
  const [cos, sin] = [Math.cos(turn) * factor, Math.sin(turn) * factor];
  const { m00: a, m01: b, m10: c, m11: d } = paint.gradientTransform ?? { m00: 1, m01: 0, m10: 0, m11: 1 };
  const [m00, m01, m10, m11] = [a * cos - b * sin, a * sin + b * cos, c * cos - d * sin, c * sin + d * cos];
  return {
    m00,
    m01,
    m02: 0.5 - m00 * centerX - m01 * centerY,
    m10,
    m11,
    m12: 0.5 - m10 * centerX - m11 * centerY,
  };
}
