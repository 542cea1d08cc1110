/*
 * Flattens nested groups into a plain list of shapes, in file order, by calling itself for each
 * group. Every shape takes along the transform steps of the groups around it.
 */
import { type LottieRecord, lottieArray } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';
import { readLottieTransform } from '../transforms/readLottieTransform';
import type { TransformStep } from '../transforms/TransformStep';
import { readShapeItems } from './readShapeItems';

/** All shapes that a paint reaches within the groups before it, each with the groups' steps. */
export function shapesWithin(
  scope: LottieScope,
  items: readonly LottieRecord[],
  steps: readonly TransformStep[] = [],
): { shape: LottieRecord; steps: readonly TransformStep[] }[] {
  return items.flatMap((item) => {
    if (item.ty !== 'gr') return [{ shape: item, steps }];
    const { unpainted, fill, stroke, transform } = readShapeItems(lottieArray(item.it, 'группа'));
    if (fill || stroke)
      throw new Error('Общая заливка вложенных групп требует отдельного преобразования составного контура.');
    // Outer steps go first because the last step acts first: a shape in B within A gets A's steps,
    // then B's.
    return shapesWithin(scope, unpainted, [...steps, ...readLottieTransform(scope, transform)]);
  });
}
