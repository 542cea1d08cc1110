import { createLayer, type Layer } from '#animation/document';
import { contourFields } from '../../geometry/contourFields';
import type { LottieRecord } from '../file/lottieValues';
import { readLottieProperty } from '../keys/readLottieProperty';
import { staticValue } from '../keys/staticValue';
import { withValues } from '../keys/withValues';
import type { LottieScope } from '../LottieReading';
import { readLottieContour } from './readLottieContour';
import { starContour } from './starContour';

/** One shape as a layer without its position and paint. */
export function shapeLayer(scope: LottieScope, shape: LottieRecord): Layer {
  const { reading, target } = scope;
  const plain = { x: 0, y: 0, cornerRadius: 0 };
  if (shape.ty === 'sr') return createLayer('path', target, { ...plain, ...contourFields([starContour(shape)]) });
  if (shape.ty === 'sh') {
    const contour = readLottieContour(reading, staticValue(shape.ks, 'геометрии контура'));
    return createLayer('path', target, { ...plain, ...contourFields([contour]) });
  }
  const size = [readLottieProperty(scope, shape.s, 0, 0), readLottieProperty(scope, shape.s, 1, 0)];
  if (shape.ty === 'el') return withValues(createLayer('ellipse', target, plain), ['width', 'height'], size);
  const radius = readLottieProperty(scope, shape.r, 0, 0);
  return withValues(createLayer('rectangle', target, plain), ['width', 'height', 'cornerRadius'], [...size, radius]);
}

/** Whether the shape is drawn around a position of its own. */
export function hasMiddle({ ty }: LottieRecord): boolean {
  return ty !== 'sh';
}
