import type { Layer } from '#animation/document';
import type { LottieScope } from '../LottieReading';
import { isConstant } from '../values/AnimatedValue';
import { fadeLayer } from '../values/fadeLayer';
import { type LottieRecord, lottieArray, lottieName } from '../values/lottieValues';
import { readLottieOpacity, readLottieTransform } from '../values/readLottieTransform';
import type { TransformOperation } from '../values/TransformOperation';
import { convertGeometry } from './convertGeometry';
import { readLottiePaint } from './readLottiePaint';
import { readShapeItems } from './readShapeItems';

/** The layers of a shape group, the lowest first; Lottie lists the uppermost first. */
export function convertShapeGroup(
  scope: LottieScope,
  list: readonly unknown[],
  { name, operations }: { name: string; operations: readonly TransformOperation[] },
  depth = 0,
): Layer[] {
  if (depth > 16) throw new Error('Слишком сложная группа фигур Lottie.');
  const { painted, below, fill, stroke, transform } = readShapeItems(list);
  const setting = { name, operations: [...operations, ...readLottieTransform(scope, transform)] };
  const nested = below.reverse().flatMap((group: LottieRecord) => {
    const inner = { ...setting, name: lottieName(group.nm, name) };
    return convertShapeGroup(scope, lottieArray(group.it, 'группа'), inner, depth + 1);
  });
  const layers = painted.length
    ? [...nested, convertGeometry(scope, painted, { ...setting, paint: readLottiePaint(scope, { fill, stroke }) })]
    : nested;

  const opacity = readLottieOpacity(scope, transform);
  if (isConstant(opacity, 100)) return layers;
  if (layers.length > 1) throw new Error('Отдельная непрозрачность группы фигур пока не поддерживается без потерь.');
  return layers.map((layer) => fadeLayer(layer, opacity));
}
