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

/** Whether nothing is drawn of the layer in this pose, whatever its opacity: it is flattened, or has no paint. */
export function isBlank(pose: Layer): boolean {
  if (!pose.scaleX || !pose.scaleY) return true;
  const hasArea = pose.width !== 0 && pose.height !== 0;
  if (pose.compositionId !== undefined) return !hasArea;
  return !(hasArea && isFilled(pose)) && !(pose.strokeWidth > 0 && isStroked(pose));
}
