import type { Layer } from '../project/AnimationProject';

/** How far, in pixels, the corners and ends of a stroke may reach beyond the layer's bounds, which count half its width all around. */
export function strokeOverhang(pose: Layer): number {
  const isOutlined = !pose.compositionId && !pose.svg && !pose.image && (pose.stroke !== 'none' || pose.strokeGradient);
  if (!isOutlined || !(pose.strokeWidth > 0)) return 0;
  const corner = pose.strokeLinejoin === 'miter' ? (pose.strokeMiterlimit ?? 4) : 1;
  const end = pose.strokeLinecap === 'square' ? Math.SQRT2 : 1;
  const counted = pose.stroke === 'none' ? 0 : 1;
  return (pose.strokeWidth / 2) * (Math.max(corner, end) - counted);
}
