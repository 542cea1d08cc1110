import type { CanvasKit, Path, PathOp } from 'canvaskit-wasm';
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
 * either way, so they need the rule "evenodd"; a stroke without clips may cross itself and needs "nonzero". Waits for `pause` between the cuts, each
 * of which may take a good part of a second.
 */
export async function outlineLayerWithClips(
  library: CanvasKit,
  pose: Layer,
  wanted: { fill: boolean; stroke: boolean },
  pause: () => Promise<void>,
): Promise<{ fill: BezierContour[]; stroke: BezierContour[] }> {
  const operations = createPathOperations(library, pose);
  try {
    const geometry = operations.fromData(layerPathData(pose), pose.fillRule);
    const combineAll = async (first: Path, others: readonly Path[], how: PathOp) => {
      let combined = first;
      for (const other of others) {
        await pause();
        combined = operations.combine(combined, other, how);
      }
      return combined;
    };
    const clips: Path[] = [];
    for (const clip of pose.clips ?? []) {
      const nothing = operations.fromData('', 'nonzero');
      clips.push(await combineAll(nothing, clipShapes(clip, pose, operations), library.PathOp.Union));
    }
    const cutContours = async (path: Path) => {
      const cut = await combineAll(path, clips, library.PathOp.Intersect);
      return cut.isEmpty() ? [] : contoursOfPath(cut);
    };
    const fill = wanted.fill ? await cutContours(geometry) : [];
    const hasStroke = wanted.stroke && pose.strokeWidth > 0;
    return { fill, stroke: hasStroke ? await cutContours(operations.stroke(geometry, pose)) : [] };
  } finally {
    operations.release();
  }
}

/** The shapes of a clip, stretched with the layer's box. Without any it leaves nothing of the layer. */
function clipShapes(clip: LayerClip, pose: Layer, operations: PathOperations): Path[] {
  const scale: Vector = [stretchFactor(pose.width, clip.width), stretchFactor(pose.height, clip.height)];
  return clip.shapes.map(({ contours, fillRule }) => {
    const closed = contours.map(({ points }) => scaledContour({ points, closed: true }, scale));
    return operations.fromData(closed.map(contourToPathData).join(''), fillRule);
  });
}
