import type { BezierContour, Layer } from '#animation/document';
import type { PathItem } from '../lottie/LottieDocument';
import { pathAtFrame } from '../lottie/pathAtFrame';

/** Outlines worked out before the export, by the layer of the project itself. */
export type PreparedVectorPaths = ReadonlyMap<Layer, PreparedLayerPaths>;

export interface PreparedLayerPaths {
  /** Present when the layer has clips, which are cut out of it. */
  fill?: PathItem[];
  /** Closed outlines of the stroke, to be filled. */
  stroke?: PathItem[];
  clipsBaked: boolean;
  strokeOutlined: boolean;
}

/** The path that a prepared item shows at `time`, in seconds. */
export function preparedPathAt(item: PathItem, time: number, fps: number): BezierContour {
  return pathAtFrame(item, time * fps);
}
