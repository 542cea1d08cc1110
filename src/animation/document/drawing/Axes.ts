import { clamp, type Vector } from '#basics';
import { layerTurn } from '../outline/layerMatrix';
import type { Composition, Layer } from '../project/AnimationProject';

/** Where one pixel to the right and one pixel down lead in the frame. */
export interface Axes {
  right: Vector;
  down: Vector;
}

/** The axes of a frame that is shown so much larger than it is. */
export function frameAxes(scale = 1): Axes {
  return { right: [scale, 0], down: [0, scale] };
}

/** The axes of a layer's own coordinates. */
export function layerAxes(pose: Layer, { right, down }: Axes): Axes {
  const [a, b, c, d] = layerTurn(pose);
  return { right: sum(right, a, down, b), down: sum(right, c, down, d) };
}

/** The axes inside the composition that an instance shows in a box. */
export function compositionAxes(axes: Axes, box: Pick<Layer, 'width' | 'height'>, source: Composition): Axes {
  return scaledAxes(axes, box.width / source.width, box.height / source.height);
}

/** How wide and high the frame shows one pixel, rounded, so that a layer which only turns is drawn once. Never nothing, since filters divide by it. */
export function shownPixel({ right, down }: Axes): Vector {
  const width = Math.hypot(...right);
  const height = width && Math.abs(right[0] * down[1] - right[1] * down[0]) / width;
  return [width, height].map((length) => Number(clamp(length, 0.01, 100).toPrecision(4))) as Vector;
}

function scaledAxes({ right, down }: Axes, scaleX: number, scaleY: number): Axes {
  return { right: sum(right, scaleX), down: sum(down, scaleY) };
}

function sum(a: Vector, factorA: number, b: Vector = a, factorB = 0): Vector {
  return [a[0] * factorA + b[0] * factorB, a[1] * factorA + b[1] * factorB];
}
