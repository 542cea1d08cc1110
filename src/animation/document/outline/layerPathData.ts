import { type BezierContour, contourCubics, type Vector } from '#basics';
import { roundedMarkupNumber } from '../drawing/markup';
import type { Layer } from '../project/AnimationProject';
import { cornerRoundingForced } from './layerOutline';
import { rememberedPath } from './rememberedPath';
import { isCornerRoundable, roundedLayerContours } from './roundedLayerContours';

/** The SVG path data of everything that the layer outlines. */
export function layerPathData(pose: Layer): string {
  return rememberedPath(pose.points, shapeOf(pose), () => roundedLayerContours(pose).map(contourToPathData).join(''));
}

/** One contour as SVG path data. Straight edges are written as curves too, so that two shapes of an animation always match. */
export function contourToPathData(contour: BezierContour): string {
  if (!contour.v.length) return '';
  const curves = contourCubics(contour).map(
    ([, afterStart, beforeEnd, end]) => `C${pointText(afterStart)} ${pointText(beforeEnd)} ${pointText(end)}`,
  );
  return [`M${pointText(contour.v[0])}`, ...curves, contour.c ? 'Z' : ''].join('');
}

/** All that an outline follows from, beside its points. */
function shapeOf(pose: Layer): unknown[] {
  const { kind, subpaths, closed, sides, width, height, cornerRadius, compositionId } = pose;
  const corners = [cornerRadius, isCornerRoundable(pose), cornerRoundingForced(pose)];
  return [kind, subpaths, closed, sides, width, height, !compositionId, ...corners];
}

function pointText([x, y]: Vector): string {
  return `${roundedMarkupNumber(x, 5)} ${roundedMarkupNumber(y, 5)}`;
}
