import type { CanvasKit, Path } from 'canvaskit-wasm';
import {
  contourToPathData,
  type Layer,
  type LayerClip,
  layerPathData,
  scaledContour,
  stretchFactor,
} from '#animation/document';
import type { BezierContour, Vector } from '#basics';
import { contoursOfPath } from './contoursOfPath';
import { createPathOperations, type PathOperations } from './createPathOperations';

/**
 * What a posed layer fills and strokes, as outlines that are to be filled, with its clips cut out of them. Contours that were cut may turn
 * either way, so they need the rule "evenodd"; a stroke without clips may cross itself and needs "nonzero".
 */
export function outlineLayerWithClips(
  library: CanvasKit,
  pose: Layer,
  wanted: { fill: boolean; stroke: boolean },
): { fill: BezierContour[]; stroke: BezierContour[] } {
  const operations = createPathOperations(library, pose);
  try {
    const geometry = operations.fromData(layerPathData(pose), pose.fillRule);
    const clips = (pose.clips ?? []).map((clip) => clipPath(clip, pose, library, operations));
    const cutContours = (path: Path) => {
      const cut = clips.reduce((rest, clip) => operations.combine(rest, clip, library.PathOp.Intersect), path);
      return cut.isEmpty() ? [] : contoursOfPath(cut);
    };
    return {
      fill: wanted.fill ? cutContours(geometry) : [],
      stroke: wanted.stroke && pose.strokeWidth > 0 ? cutContours(operations.stroke(geometry, pose)) : [],
    };
  } finally {
    operations.release();
  }
}

/** All shapes of a clip together, stretched with the layer's box. Without any it leaves nothing of the layer. */
function clipPath(clip: LayerClip, pose: Layer, library: CanvasKit, operations: PathOperations): Path {
  const scale: Vector = [stretchFactor(pose.width, clip.width), stretchFactor(pose.height, clip.height)];
  const shapes = clip.shapes.map(({ contours, fillRule }) => {
    const closed = contours.map(({ points }) => scaledContour({ points, closed: true }, scale));
    return operations.fromData(closed.map(contourToPathData).join(''), fillRule);
  });
  const nothing = operations.fromData('', 'nonzero');
  return shapes.reduce((union, shape) => operations.combine(union, shape, library.PathOp.Union), nothing);
}
