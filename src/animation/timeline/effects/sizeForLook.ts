import { type AnimationProject, type Layer, layerContours, pointSpan } from '#animation/document';
import { sideScale } from '../properties/sideScale';

/** How large a look has to take the layer for: as what it shows at `time`, and of several contours, as of a text, as the largest one. */
export function sizeForLook(layer: Layer, time: number, view: AnimationProject): Pick<Layer, 'width' | 'height'> {
  const spans = layerContours(layer).map(({ v }) => pointSpan([{ points: v.map(([x, y]) => ({ x, y })) }]));
  return {
    width: Math.max(...spans.map(([width]) => width)) * sideScale(layer, 'width', time, view),
    height: Math.max(...spans.map(([, height]) => height)) * sideScale(layer, 'height', time, view),
  };
}
