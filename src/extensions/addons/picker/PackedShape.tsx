import { createProject, layerPathData } from '#animation/document';
import { remembered } from '#platform/ui';
import type { AddonShape } from '../AddonPack';
import { addonShapeLayer } from '../addonShapeLayer';

/** The outline of a shape in a pack. */
export const PackedShape = remembered(function PackedShape({ shape }: { shape: AddonShape }) {
  const layer = addonShapeLayer(shape, frame);
  const { width, height, fill, strokeWidth } = layer;
  const paint =
    fill === 'none' ? { fill: 'none', stroke: 'currentColor', strokeWidth } : { fill: 'currentColor', stroke: 'none' };
  return (
    <svg
      width={56}
      height={56}
      viewBox={[-0.8 * width, -0.8 * height, Math.max(1, 1.6 * width), Math.max(1, 1.6 * height)].join(' ')}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      {...paint}
    >
      <path d={layerPathData(layer)} />
    </svg>
  );
});

const frame = createProject();
