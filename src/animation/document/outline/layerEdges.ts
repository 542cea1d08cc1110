import { type BezierContour, edgesOf, type OutlineEdges, type Vector } from '#basics';
import type { Layer, LayerClip } from '../project/AnimationProject';
import { layerContours, scaledContour } from './layerOutline';

/** The edges of the layer as it is stored, with sharp corners, in a box of one pixel. So are those of a clip. */
export function layerEdges(layer: Layer): OutlineEdges {
  return remembered(layer, () => layerContours({ ...layer, width: 1, height: 1 }));
}

export function clipEdges(clip: LayerClip): OutlineEdges {
  const scale: Vector = [1 / clip.width, 1 / clip.height];
  return remembered(clip, () =>
    clip.shapes.flatMap(({ contours }) => contours.map(({ points }) => scaledContour({ points, closed: true }, scale))),
  );
}

function remembered(outlined: Layer | LayerClip, contoursOf: () => BezierContour[]): OutlineEdges {
  const edges = known.get(outlined) ?? edgesOf(contoursOf());
  known.set(outlined, edges);
  return edges;
}

const known = new WeakMap<Layer | LayerClip, OutlineEdges>();
