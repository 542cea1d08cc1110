/*
 * Walks a tree of shape groups and returns one layer for each group that paints shapes of its own.
 * The steps grow on the way down, each group adding its transform behind those of its parents. On
 * the way back a group's opacity is applied to its result, which works only if that is a single
 * layer.
 */
import type { Layer } from '#animation/document';
import { type LottieRecord, lottieArray, lottieName } from '../file/lottieValues';
import { isConstant } from '../keys/AnimatedValue';
import { fadeLayer } from '../keys/fadeLayer';
import type { LottieScope } from '../LottieReading';
import { readLottieOpacity, readLottieTransform } from '../transforms/readLottieTransform';
import type { TransformStep } from '../transforms/TransformStep';
import { convertGeometry } from './convertGeometry';
import { readLottiePaint } from './readLottiePaint';
import { readShapeItems } from './readShapeItems';

/** The layers of a shape group, the lowest first; Lottie lists the uppermost first. */
export function convertShapeGroup(
  scope: LottieScope,
  list: readonly unknown[],
  { name, steps }: { name: string; steps: readonly TransformStep[] },
  depth = 0,
): Layer[] {
  // The outermost group has depth 0, so 17 levels pass.
  if (depth > 16) throw new Error('Слишком сложная группа фигур Lottie.');
  const { painted, below, fill, stroke, transform } = readShapeItems(list);
  const setting = { name, steps: [...steps, ...readLottieTransform(scope, transform)] };
  // Each group returns its layers lowest first, so reversing the groups is enough: of A and B,
  // listed in this order, B comes first and A lies on top.
  const nested = below.reverse().flatMap((group: LottieRecord) => {
    const inner = { ...setting, name: lottieName(group.nm, name) };
    return convertShapeGroup(scope, lottieArray(group.it, 'группа'), inner, depth + 1);
  });
  // The group's own shapes go behind the nested ones in the list and so lie above them.
  const layers = painted.length
    ? [...nested, convertGeometry(scope, painted, { ...setting, paint: readLottiePaint(scope, { fill, stroke }) })]
    : nested;

  const opacity = readLottieOpacity(scope, transform);
  if (isConstant(opacity, 100)) return layers;
  // Fading layers one by one would let them show through each other where they overlap.
  if (layers.length > 1) throw new Error('Отдельная непрозрачность группы фигур пока не поддерживается без потерь.');
  return layers.map((layer) => fadeLayer(layer, opacity));
}
