import { type Affine, applyAffine, joinAffines, turnAffine } from '#basics';
import {
  type Color,
  invertAffine,
  linearGradientTransform,
  type Paint,
  type Point,
  parseColor,
  type Rect,
  radialGradientTransform,
  type Size,
  type Stroke,
  TRANSPARENT,
} from '#design/scene';
import { elementNamedBy, readSvgGradient } from '#svg';
import { svgStrokePaint } from '../vectors/svgStrokes';
import { dashesOf } from './dashesOf';
import { type PatternPicture, patternPicture } from './patternPicture';
import { leadingNumber, readOpacity } from './SvgPresentation';
import { boxWithin, fromSharesOf, type ShownElement, type SvgWalk } from './walkSvg';

/** Reads the paints of one document. `viewBox` is the size in which its coordinates count. */
export function createSvgPaintReader(walk: SvgWalk, viewBox: Size, defaultColor: string) {
  const images = new Map<string, Uint8Array>();
  return { fillOf, strokeOf, plainPaint, images };

  /** `bounds` is the box of the layer that gets the paint. */
  function fillOf(shape: ShownElement, bounds: Rect): Paint | undefined {
    const picture = shape.element.tag === 'image' ? walk.pictureOf(shape.element) : undefined;
    if (picture) return picturePaint({ picture, transform: shape.transform, isTiled: false }, 1, bounds);
    const { fill, 'fill-opacity': opacity } = shape.presentation;
    return paintOf(shape, fill, readOpacity(opacity), bounds);
  }

  function strokeOf(shape: ShownElement, bounds: Rect): Stroke | undefined {
    if (shape.element.tag === 'image') return undefined;
    const style = shape.presentation;
    const paint = paintOf(shape, style.stroke, readOpacity(style['stroke-opacity']), bounds);
    if (!paint) return undefined;
    const scale = strokeScale(shape.transform);
    const width = leadingNumber(style['stroke-width']) ?? 1;
    const weight = (width < 0 ? 1 : width) * scale;
    if (!weight) return undefined;
    const stroke = svgStrokePaint(paint.color, weight, style['stroke-linecap'], style['stroke-linejoin']);
    const dashPattern = dashesOf(style).map((length) => length * scale);
    return { ...stroke, ...paint, ...(dashPattern.length && { dashPattern }) };
  }

  function paintOf(shape: ShownElement, text: string, opacity: number, bounds: Rect): Paint | undefined {
    if (/^\s*none\s*$/i.test(text)) return undefined;
    return (
      gradientPaint(shape, text, opacity, bounds) ??
      patternPaint(shape, text, opacity, bounds) ??
      solidPaint(shape, text, opacity)
    );
  }

  /** Nothing for a pattern that is no picture. */
  function patternPaint(shape: ShownElement, text: string, opacity: number, bounds: Rect): Paint | undefined {
    if (!elementNamedBy(walk, text, ['pattern'])) return undefined;
    try {
      const pattern = patternPicture(walk, shape, text);
      if (pattern) return picturePaint(pattern, opacity, bounds);
    } catch {
      // It stays out like any other.
    }
    walk.omitted.add('patterns');
    return undefined;
  }

  function picturePaint(
    { picture, transform, isTiled }: PatternPicture,
    opacity: number,
    { x, y, width, height }: Rect,
  ): Paint {
    images.set(picture.hash, picture.file);
    const [a, b, c, d, e, f] = joinAffines(transform, picture.place);
    const toBox = { m00: a / width, m01: c / width, m02: (e - x) / width };
    const imageTransform = invertAffine({ ...toBox, m10: b / height, m11: d / height, m12: (f - y) / height });
    const look = { imageHash: picture.hash, imageScaleMode: isTiled ? 'TILE' : 'STRETCH', imageTransform } as const;
    return { type: 'IMAGE', color: TRANSPARENT, opacity, visible: true, ...look };
  }

  /** For letters, whose box nobody knows before they are set: a gradient gives them its first colour. */
  function plainPaint(shape: ShownElement, text: string, opacity: number): Paint {
    return gradientPaint(shape, text, opacity, { x: 0, y: 0, width: 0, height: 0 }) ?? solidPaint(shape, text, opacity);
  }

  function solidPaint({ presentation }: Pick<ShownElement, 'presentation'>, text: string, opacity: number): Paint {
    // Behind the name of something that can't be read may stand a colour in its place.
    const shown = /^\s*url\([^)]*\)\s+(\S.*)$/i.exec(text)?.[1] ?? text;
    const color = /^\s*currentcolor\s*$/i.test(shown) ? presentation.color || defaultColor : shown;
    const { a, ...opaque } = parseColor(color);
    // Plain paints have their transparency beside their colour.
    return { type: 'SOLID', color: { ...opaque, a: 1 }, opacity: opacity * a, visible: true };
  }

  /** Nothing where the text names no gradient, or one that can't be read. */
  function gradientPaint(shape: ShownElement, text: string, opacity: number, bounds: Rect): Paint | undefined {
    const element = text.includes('(') && elementNamedBy(walk, text, ['linearGradient', 'radialGradient']);
    if (!element) return undefined;
    try {
      const { type, isOfBox, coordinates, transform, stops } = readSvgGradient(walk, element, viewBox);
      if (!stops.length) return undefined;
      const gradientStops = stops.map((stop) => ({
        color: faded(parseColor(stop.color), stop.opacity),
        position: stop.offset,
      }));
      const box = isOfBox ? boxWithin(shape.transform, [shape]) : undefined;
      const { color } = gradientStops[0];
      if ((isOfBox && !box) || !(bounds.width > 0 && bounds.height > 0)) {
        // One that fades in begins with a colour that nobody would see.
        const { a, ...opaque } = gradientStops.find((stop) => stop.color.a > 0)?.color ?? color;
        return { type: 'SOLID', color: { ...opaque, a: 1 }, opacity: opacity * a, visible: true };
      }
      const toBox = joinAffines(box ? joinAffines(shape.transform, fromSharesOf(box)) : shape.transform, transform);
      const at = (x: number, y: number): Point => {
        const [placedX, placedY] = applyAffine(toBox, [x, y]);
        return { x: (placedX - bounds.x) / bounds.width, y: (placedY - bounds.y) / bounds.height };
      };
      const [a, b, c, d] = toBox;
      // Squeezed into a line, a gradient paints nothing.
      const visible = a * d !== b * c;
      return {
        type: type === 'linear' ? 'GRADIENT_LINEAR' : 'GRADIENT_RADIAL',
        color,
        opacity,
        visible,
        gradientStops,
        gradientTransform: gradientTransforms[type](coordinates, at),
      };
    } catch {
      return undefined;
    }
  }
}

type PointAt = (x: number, y: number) => Point;

const gradientTransforms = {
  linear([x1, y1, x2, y2]: readonly number[], at: PointAt) {
    const [start, end, side] = [at(x1, y1), at(x2, y2), at(x1 - (y2 - y1), y1 + (x2 - x1))];
    return linearGradientTransform(start, end, { x: side.x - start.x, y: side.y - start.y });
  },
  radial: ([cx, cy, r]: readonly number[], at: PointAt) =>
    radialGradientTransform(at(cx, cy), at(cx + r, cy), at(cx, cy + r)),
};

function faded(color: Color, opacity: number): Color {
  return { ...color, a: color.a * opacity };
}

/** How much wider a transform makes a stroke. Where that differs by direction, the layer's is as wide as the narrowest. */
export function strokeScale(transform: Affine): number {
  return Math.min(Math.hypot(...turnAffine(transform, [1, 0])), Math.hypot(...turnAffine(transform, [0, 1])));
}
