import type { Color } from '../paints/Color';
import type { Paint } from '../paints/Paint';
import type { Stroke } from '../paints/Stroke';

export const BLACK: Color = { r: 0, g: 0, b: 0, a: 1 };
export const WHITE: Color = { r: 1, g: 1, b: 1, a: 1 };

/** The colour that image paints carry. */
export const TRANSPARENT: Color = { r: 0, g: 0, b: 0, a: 0 };

export const PAGE_COLOR: Color = { r: 0.96, g: 0.96, b: 0.96, a: 1 };

/** The background written into a new page, by theme. */
export const PAGE_BACKGROUND_COLORS = { light: PAGE_COLOR, dark: gray(30 / 255) } as const;

/** For new rectangles, ellipses, stars and polygons. */
export const DEFAULT_SHAPE_FILL = solidPaint(gray(217 / 255));

/** For new frames and components. */
export const DEFAULT_FRAME_FILL = solidPaint(WHITE);

export const SECTION_FILLS = { light: solidPaint(WHITE), dark: solidPaint(gray(68 / 255)) } as const;

export const SECTION_STROKE: Stroke = { ...solidPaint(WHITE), weight: 1, opacity: 0.1, align: 'INSIDE' };

/** A colour as a paint that lets nothing else through. */
export function solidPaint(color: Color): Paint {
  return { type: 'SOLID', color, opacity: 1, visible: true };
}

function gray(value: number): Color {
  return { r: value, g: value, b: value, a: 1 };
}
