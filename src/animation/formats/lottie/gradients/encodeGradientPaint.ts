/*
 * Chooses how a gradient is written and puts the paths and their paint into one group. After the
 * check, a single stop becomes a plain colour. Otherwise the times of change are gathered first,
 * because both the number of periods and the keys of a linear axis depend on them. A linear
 * gradient or a true circle is painted straight onto the paths, and any other radial fill goes
 * through a stretched group.
 */
import type { CompositionFrame, GradientStop, Layer, LayerGradient } from '#animation/document';
import { isSimilarityMatrix } from '#basics';
import { sampleTimes } from '../keys/sampleTimes';
import type { NumberProperty, PaintItem, PathItem, ShapeGroup } from '../LottieDocument';
import { fillRuleCode, lottieStrokeStyle, still, wrapInGroup } from '../shapes/shapeItems';
import { checkGradientForVectorExport, hasVaryingBox } from './checkGradientForVectorExport';
import { gradientMatrixAt } from './gradientMatrixAt';
import { gradientPeriods } from './gradientPeriods';
import { gradientStops, stopColor } from './gradientStops';
import { linearAxis } from './linearAxis';
import { radialCircle } from './radialCircle';
import { radialFillGroup } from './radialFillGroup';
import { repeatGradientStops } from './repeatGradientStops';
import { singleStopOf } from './singleStopOf';
import { withoutFocalRadius } from './withoutFocalRadius';

/** The paths painted with a layer's gradient. `strokeWidth` makes it a stroke. */
export function encodeGradientPaint(
  layer: Layer,
  stored: LayerGradient,
  frame: CompositionFrame,
  paths: PathItem[],
  strokeWidth?: NumberProperty,
): ShapeGroup {
  const kind = strokeWidth ? 'stroke' : 'fill';
  const faults = checkGradientForVectorExport(layer, stored, kind);
  // Throws instead of writing something that looks different, so callers have to expect an error
  // here.
  if (faults.length) throw new Error(faults.join(' '));
  const style = strokeWidth ? lottieStrokeStyle(layer, strokeWidth) : { r: fillRuleCode(layer.fillRule) };
  const gradient = withoutFocalRadius(stored);
  const single = singleStopOf(gradient);
  if (single) return wrapInGroup([...paths, { ty: strokeWidth ? 'st' : 'fl', ...solidStop(single), ...style }]);

  // Paths are looked at as they are written, with their keys in frames, while the layer's own
  // tracks are asked in seconds.
  const times = gradientTimes(layer, frame, paths);
  const periods = gradientPeriods(layer, gradient, kind, frame, paths, times);
  // Everything but the geometry is the same in all three cases, so the place of the axis or circle
  // is passed in last.
  const painted = (place: object): PaintItem => ({
    ty: strokeWidth ? 'gs' : 'gf',
    o: still(100),
    ...style,
    t: gradient.type === 'linear' ? 1 : 2,
    g: gradientStops(repeatGradientStops(layer, gradient, periods)),
    ...place,
  });
  if (gradient.type === 'linear')
    return wrapInGroup([...paths, painted(linearAxis(layer, gradient, frame.fps, periods, times))]);
  // Time 0 is enough, since the matrix is used only where the box stays the same.
  const matrix = gradientMatrixAt(layer, gradient, 0);
  if (isSimilarityMatrix(matrix) && !hasVaryingBox(layer))
    return wrapInGroup([...paths, painted(radialCircle(gradient, periods, matrix))]);
  // The circle gets no matrix here, because the group's transforms carry it. The periods still
  // hold for the scaled gradient: they are ratios, which scaling all coordinates alike doesn't
  // change.
  return radialFillGroup(layer, gradient, frame, paths, times, (scaled) => painted(radialCircle(scaled, periods)));
}

/** Times at which the layer's box or one of the paths may be different. */
function gradientTimes(layer: Layer, frame: CompositionFrame, paths: PathItem[]): number[] {
  // A key at frame 30 with 60 frames per second gives 0.5 seconds.
  const pathTimes = paths.flatMap(({ ks }) => (ks.a === 1 ? ks.k.map(({ t }) => t / frame.fps) : []));
  if (!pathTimes.length && !hasVaryingBox(layer)) return [0];
  return sampleTimes(layer, frame, ['width', 'height', 'cornerRadius'], pathTimes);
}

function solidStop(stop: GradientStop) {
  const [red, green, blue, alpha] = stopColor(stop);
  // The alpha goes into the paint's opacity in percent, and the colour itself stays opaque: an
  // alpha of 0.25 becomes 25.
  return { c: still([red, green, blue, 1]), o: still(alpha * 100) };
}
