import type { CanvasKit, RectHeightStyle, RectWithDirection } from 'canvaskit-wasm';

/** What covers some characters, as high as their lines. Where these have no height, it is as high as the letters, so that it can be seen. */
export function visibleRects(
  { RectHeightStyle }: CanvasKit,
  rectsOf: (heightStyle: RectHeightStyle) => RectWithDirection[],
): RectWithDirection[] {
  const rects = rectsOf(RectHeightStyle.Max);
  const isFlat = rects.every(({ rect: [, top, , bottom] }) => bottom - top < 1);
  return isFlat ? rectsOf(RectHeightStyle.Tight) : rects;
}
