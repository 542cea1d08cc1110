import type { Subpath } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { pointSpan } from './layerOutline';

/** What makes a layer a path that draws these contours at their own size. */
export function contourFields(
  contours: readonly Subpath[],
): Pick<Layer, 'kind' | 'width' | 'height' | 'cornerRadius' | 'points' | 'closed' | 'subpaths'> {
  const [width, height] = pointSpan(contours);
  const [{ points, closed }, ...subpaths] = contours;
  return {
    kind: 'path',
    width,
    height,
    cornerRadius: 0,
    points,
    closed,
    ...(subpaths.length && { subpaths }),
  };
}
