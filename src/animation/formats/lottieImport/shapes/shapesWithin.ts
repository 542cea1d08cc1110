import type { LottieScope } from '../LottieReading';
import { type LottieRecord, lottieArray } from '../values/lottieValues';
import { readLottieTransform } from '../values/readLottieTransform';
import type { TransformOperation } from '../values/TransformOperation';
import { readShapeItems } from './readShapeItems';

/** All shapes that a paint reaches within the groups before it, each with the groups' steps. */
export function shapesWithin(
  scope: LottieScope,
  items: readonly LottieRecord[],
  operations: readonly TransformOperation[] = [],
): { shape: LottieRecord; operations: readonly TransformOperation[] }[] {
  return items.flatMap((item) => {
    if (item.ty !== 'gr') return [{ shape: item, operations }];
    const { unpainted, fill, stroke, transform } = readShapeItems(lottieArray(item.it, 'группа'));
    if (fill || stroke)
      throw new Error('Общая заливка вложенных групп требует отдельного преобразования составного контура.');
    return shapesWithin(scope, unpainted, [...operations, ...readLottieTransform(scope, transform)]);
  });
}
