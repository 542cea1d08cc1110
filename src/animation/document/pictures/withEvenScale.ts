import { layerPoseAt } from '../keyframes/layerPoseAt';
import type { Layer } from '../project/AnimationProject';
import { mapLayerValues } from '../project/mapLayerValues';

/** The layer in the same frame at all times, whose sides now have what stretched it at `time`: what is cropped to that frame isn't stretched by its scale. */
export function withEvenScale(layer: Layer, time: number): Layer {
  const pose = layerPoseAt(layer, time);
  const [scaleX, scaleY] = [Math.abs(pose.scaleX), Math.abs(pose.scaleY)];
  if (scaleX === scaleY || !scaleX || !scaleY) return layer;
  const [wider, higher] = [Math.min(1, scaleX / scaleY), Math.min(1, scaleY / scaleX)];
  return mapLayerValues(layer, {
    width: (width) => width * wider,
    anchorX: (x) => x * wider,
    scaleX: (scale) => scale / wider,
    height: (height) => height * higher,
    anchorY: (y) => y * higher,
    scaleY: (scale) => scale / higher,
  });
}
