import type { CanvasKit, BlendMode as DrawingBlendMode } from 'canvaskit-wasm';
import type { BlendMode } from '#design/scene';

/** The blend mode of the drawing library; what that lacks looks like "NORMAL". */
export function toDrawingBlendMode({ BlendMode }: CanvasKit, mode: BlendMode | undefined): DrawingBlendMode {
  const name = mode && drawingNames[mode];
  return name ? BlendMode[name] : BlendMode.SrcOver;
}

/** Whether a node with this mode blends with what lies below it as one picture. */
export function needsBlendLayer(mode: BlendMode): boolean {
  return mode !== 'NORMAL' && mode !== 'PASS_THROUGH';
}

const drawingNames = {
  DARKEN: 'Darken',
  MULTIPLY: 'Multiply',
  COLOR_BURN: 'ColorBurn',
  LIGHTEN: 'Lighten',
  SCREEN: 'Screen',
  COLOR_DODGE: 'ColorDodge',
  OVERLAY: 'Overlay',
  SOFT_LIGHT: 'SoftLight',
  HARD_LIGHT: 'HardLight',
  DIFFERENCE: 'Difference',
  EXCLUSION: 'Exclusion',
  HUE: 'Hue',
  SATURATION: 'Saturation',
  COLOR: 'Color',
  LUMINOSITY: 'Luminosity',
} as const satisfies Partial<Record<BlendMode, string>> as Partial<
  Record<BlendMode, Exclude<keyof CanvasKit['BlendMode'], 'values'>>
>;
