import { type BezierContour, roundPathCorners } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { cornerRoundingForced, layerContours, layerOutline } from './layerOutline';

/** All contours of a layer as it is drawn. */
export function roundedLayerContours(pose: Layer): BezierContour[] {
  return withRoundCorners(pose, layerContours(pose));
}

/** The outline of the layer's kind as it is drawn; of a path only the first contour. */
export function roundedLayerOutline(pose: Layer): BezierContour {
  return withRoundCorners(pose, [layerOutline(pose)])[0];
}

/** Whether the corners of the layer's contours are rounded one by one. A rectangle has its round corners from the start. */
export function isCornerRoundable({ kind, compositionId, image, svg }: Layer): boolean {
  return kind !== 'rectangle' && kind !== 'ellipse' && !compositionId && !image && !svg;
}

function withRoundCorners(pose: Layer, contours: BezierContour[]): BezierContour[] {
  if (!isCornerRoundable(pose)) return contours;
  const isForced = cornerRoundingForced(pose);
  return contours.map((contour) => roundPathCorners(contour, pose.cornerRadius, isForced));
}
