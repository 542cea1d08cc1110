import {
  type AnimationProject,
  type Composition,
  type CompositionFrame,
  type Layer,
  layerPoseAt,
} from '#animation/document';
import { sampleTimes } from '../lottie/keys/sampleTimes';

/**
 * The visible layers that are drawn wider or narrower than high on any frame, by their own scale or by that of an instance around them.
 * The player of stickers gives a stroke one width all around, however its layer is stretched.
 */
export function stretchedLayers(project: AnimationProject): ReadonlySet<Layer> {
  const stretched = new Set<Layer>();
  const visited = new Set<string>();
  const visit = (frame: CompositionFrame, isAroundStretched: boolean) => {
    for (const layer of frame.layers) {
      if (!layer.visible) continue;
      const source = project.compositions?.find(({ id }) => id === layer.compositionId);
      const isLayerStretched = isAroundStretched || isStretched(layer, frame, source);
      if (isLayerStretched) stretched.add(layer);
      if (!source || visited.has(`${source.id} ${isLayerStretched}`)) continue;
      visited.add(`${source.id} ${isLayerStretched}`);
      visit({ ...source, fps: project.fps }, isLayerStretched);
    }
  };
  visit(project, false);
  return stretched;
}

const scaleProperties = ['scaleX', 'scaleY', 'width', 'height'] as const;

function isStretched(layer: Layer, frame: CompositionFrame, source: Composition | undefined): boolean {
  const isKeyed = scaleProperties.some((property) => layer.tracks[property]?.length);
  return (isKeyed ? sampleTimes(layer, frame, scaleProperties) : [0]).some((time) => {
    const { scaleX, scaleY, width, height } = layerPoseAt(layer, time);
    const x = Math.abs(source ? (scaleX * width) / source.width : scaleX);
    const y = Math.abs(source ? (scaleY * height) / source.height : scaleY);
    return Math.abs(x - y) > 0.01 * Math.max(x, y);
  });
}
