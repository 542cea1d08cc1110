import type { Layer, LayerGradient } from '#animation/document';
import { applyAffine, invertAffine, type Vector } from '#basics';
import { lottieKeys } from '../keys/lottieKeys';
import { samplesAtBends } from '../keys/samplesAtBends';
import type { NumberProperty } from '../LottieDocument';
import { gradientMatrixAt } from './gradientMatrixAt';

/** Where a linear gradient starts and ends in the layer's coordinates, over its periods and while the layer's box changes. */
export function linearAxis(
  layer: Layer,
  gradient: LayerGradient,
  fps: number,
  periods: [first: number, end: number],
  times: number[],
): { s: NumberProperty; e: NumberProperty } {
  const axes = times.map((time) => ({ time, ...axisAt(layer, gradient, time) }));
  const [s, e] = periods.map((period) =>
    sampledProperty(
      axes.map(({ time, start, step }) => ({ time, values: start.map((value, k) => value + step[k] * period) })),
      fps,
    ),
  );
  return { s, e };
}

/** The start and one period's step. A sheared gradient keeps its bands of equal colour, so the step stands at a right angle to them. */
function axisAt(layer: Layer, gradient: LayerGradient, time: number): { start: Vector; step: Vector } {
  const matrix = gradientMatrixAt(layer, gradient, time);
  const [a, b, c, d] = invertAffine(matrix);
  const [x1, y1, x2, y2] = gradient.coordinates;
  const [axisX, axisY] = [x2 - x1, y2 - y1];
  const length = axisX ** 2 + axisY ** 2;
  const [riseX, riseY] = [(a * axisX + b * axisY) / length, (c * axisX + d * axisY) / length];
  const rise = riseX ** 2 + riseY ** 2;
  return { start: applyAffine(matrix, [x1, y1]), step: [riseX / rise, riseY / rise] };
}

function sampledProperty(samples: { time: number; values: number[] }[], fps: number): NumberProperty {
  const keys = samplesAtBends(samples, 0.05);
  const [{ values: first }] = keys;
  if (keys.every(({ values }) => values.every((value, k) => Math.abs(value - first[k]) <= 1e-8)))
    return { a: 0, k: first };
  return {
    a: 1,
    k: lottieKeys(
      keys.map(({ time, values }) => ({ time, held: values, easing: 'linear' })),
      fps,
    ),
  };
}
