import { type AnimationProject, type Layer, layerContours, pointSpan } from '#animation/document';
import { groupScale } from '../properties/sideScale';

/** How large a look has to take the layer for: as what it shows at `time`, and of several contours, as of a text, as the largest one. */
export function sizeForLook(layer: Layer, time: number, view: AnimationProject): Pick<Layer, 'width' | 'height'> {
  const spans = layerContours(layer).map(({ v }) => pointSpan([{ points: v.map(([x, y]) => ({ x, y })) }]));
  return {
    width: Math.max(...spans.map(([width]) => width)) * groupScale(layer, 'width', time, view),
    height: Math.max(...spans.map(([, height]) => height)) * groupScale(layer, 'height', time, view),
  };
}
