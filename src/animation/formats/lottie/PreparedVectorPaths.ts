import type { Layer } from '#animation/document';
import type { PathItem } from './LottieDocument';

/** Outlines worked out before the export, by the layer of the project itself. */
export type PreparedVectorPaths = ReadonlyMap<Layer, PreparedLayerPaths>;

export interface PreparedLayerPaths {
  /** Present when the layer has clips, which are cut out of it. */
  fill?: PathItem[];
  /** Closed outlines of the stroke, to be filled. */
  stroke?: PathItem[];
  /** Clips were cut out of all these outlines, which are filled by the rule "evenodd" then. */
  clipsBaked: boolean;
  strokeOutlined: boolean;
}
