import type { FillRule, Layer } from '#animation/document';

/** How one element is painted. */
export interface SvgStyle {
  /** A colour as `parseSvgColor` gives it, or "url(#id)" as written; so is `stroke`. */
  fill: string;
  stroke: string;
  color: string;
  linecap: NonNullable<Layer['strokeLinecap']>;
  linejoin: NonNullable<Layer['strokeLinejoin']>;
  miterlimit: number;
  strokeWidth: number;
  /** 0 to 1, like the other two. The element's own, as `clip` is; everything else is inherited. */
  opacity: number;
  fillOpacity: number;
  strokeOpacity: number;
  fillRule: FillRule;
  clipRule: FillRule;
  clip?: string;
  hidden: boolean;
}

/** The style above the root. */
export const svgPresentationDefaults: SvgStyle = {
  fill: '#000000',
  stroke: 'none',
  color: '#000000',
  linecap: 'butt',
  linejoin: 'miter',
  miterlimit: 4,
  strokeWidth: 1,
  opacity: 1,
  fillOpacity: 1,
  strokeOpacity: 1,
  fillRule: 'nonzero',
  clipRule: 'nonzero',
  hidden: false,
};
