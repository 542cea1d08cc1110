import type { Layer } from '#animation/document';
import { requireHexColor } from './requireHexColor';

/** Whether the layer's stroke shows at any time. */
export function isStroked({ stroke, strokeGradient, strokeWidth, tracks }: Layer): boolean {
  const widths = [strokeWidth, ...(tracks.strokeWidth ?? []).map(({ value }) => value)];
  return (strokeGradient !== undefined || requireHexColor(stroke)[3] > 0) && widths.some((width) => width > 0);
}

export function isFilled({ fill, fillGradient }: Layer): boolean {
  return fillGradient !== undefined || requireHexColor(fill)[3] > 0;
}
