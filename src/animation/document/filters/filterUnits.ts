import type { Vector } from '#basics';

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

/**
 * For effects that compare neighbouring pixels. Everywhere these lie a pixel of the screen apart, but in Firefox at least a unit, which
 * therefore has to be smaller than the screen's pixels. Of units below a tenth of such a pixel Firefox draws nothing.
 */
export const neighbourUnits: FilterUnits = ([width, height]) => [4 * width, 4 * height];
