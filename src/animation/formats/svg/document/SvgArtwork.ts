import type { PreservedSvg } from '#animation/document';
import type { SvgViewBox } from '#svg';

/** A copy of an SVG without all that runs, moves by itself or comes from elsewhere. */
export interface SvgArtwork {
  svg: PreservedSvg;
  /** The part of its coordinates that shows. */
  viewBox: SvgViewBox;
  /** Colours or other values would come from the page around it. */
  dependsOnPage: boolean;
  /** A sentence for each kind of loss. */
  notes: ReadonlySet<string>;
}
