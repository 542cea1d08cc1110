import type { Vector } from '../outline/BezierContour';

/** How many units of a filter make one pixel of the layer along x and y, when the frame shows such a pixel as wide and high as `pixel` says. */
export type FilterUnits = (pixel: Vector) => Vector;

/** Units that the frame shows as wide as high. Effects that move pixels need them, since Firefox moves them equally far both ways. */
export const evenUnits: FilterUnits = ([width, height]) => {
  const stretch = width / height;
  return [Math.abs(stretch - 1) > 0.01 ? stretch : 1, 1];
};

/** The same for effects with noise. They are small, since Chromium draws noise half a unit beside its place. */
export const noiseUnits: FilterUnits = (pixel) => {
  const [x, y] = evenUnits(pixel);
  return [8 * x, 8 * y];
};

/** Pixels of the frame, which effects need that compare neighbouring ones: in Firefox these lie a unit apart. */
export const frameUnits: FilterUnits = (pixel) => pixel;
