import type { PathPoint, Vector } from '#basics';
import { scaledContour } from '../outline/layerOutline';
import { contourToPathData } from '../outline/layerPathData';
import { rememberedPath } from '../outline/rememberedPath';
import type { ClipShape, Layer, LayerClip } from '../project/AnimationProject';
import { clippedBy, type Wrapping } from './nestMarkup';
import { stretchFactor } from './stretchFactor';

/** Cuts what it wraps to the clip, stretched from the box that it was made for to the layer's box. */
export function clipToSvg(clip: LayerClip, id: string, pose: Layer): Wrapping {
  const scale: Vector = [stretchFactor(pose.width, clip.width), stretchFactor(pose.height, clip.height)];
  const shapes = clip.shapes.map((shape) => shapeToSvg(shape, scale)).join('');
  return clippedBy(id, losesHoles(clip) ? `${shapes}<text></text>` : shapes);
}

/**
 * Chromium joins several shapes into one path, and most holes get lost on the way. It doesn't where a text stands beside them.
 */
function losesHoles({ shapes }: LayerClip): boolean {
  return shapes.length > 1 && shapes.some(({ contours }) => contours.length > 1);
}

function shapeToSvg({ contours, fillRule }: ClipShape, scale: Vector): string {
  const path = contours.map(({ points }) => contourPath(points, scale)).join('');
  return `<path d="${path}" clip-rule="${fillRule}"></path>`;
}

function contourPath(points: readonly PathPoint[], scale: Vector): string {
  return rememberedPath(points, ['clip', ...scale], () =>
    contourToPathData(scaledContour({ points, closed: true }, scale)),
  );
}
