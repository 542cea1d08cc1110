/*
 * Turns the content of one Lottie layer into layers of the studio, chosen by the layer's type
 * number. Shapes may yield several layers, while a solid or a composition yields exactly one. What
 * can't be converted throws instead of being left out, and position, scale and the like come in as
 * operations that were read beforehand.
 */
import type { Layer } from '#animation/document';
import { convertPrecomposition } from './convertPrecomposition';
import type { LottieScope } from './LottieReading';
import { plainBox } from './plainBox';
import { convertShapeGroup } from './shapes/convertShapeGroup';
import { type AnimatedValue, isConstant } from './values/AnimatedValue';
import { type LottieRecord, lottieArray, lottieNumber } from './values/lottieValues';
import type { TransformOperation } from './values/TransformOperation';

/** What is known of a Lottie layer before its content is read. */
export interface LayerSetting {
  name: string;
  operations: TransformOperation[];
  opacity: AnimatedValue;
  /** Seconds. */
  inPoint: number;
}

/** The layers that show what a Lottie layer holds. */
export function convertLayerContent(scope: LottieScope, layer: LottieRecord, setting: LayerSetting): Layer[] {
  if (layer.ty === 4) return convertShapes(scope, layer, setting);
  if (layer.ty === 1) return [convertSolid(scope, layer, setting)];
  if (layer.ty === 0) return [convertPrecomposition(scope, layer, setting)];
  if (layer.ty === 5)
    throw new Error(
      'Текстовые слои Lottie не представлены текстовой моделью анимационного редактора Vux; преобразуйте текст в контуры.',
    );
  // The type comes from the file and may be anything, so only 20 characters of it get into the
  // message.
  throw new Error(`Тип слоя ${String(layer.ty).slice(0, 20)} пока не импортируется. Внешние ресурсы не загружаются.`);
}

function convertShapes(
  scope: LottieScope,
  { shapes }: LottieRecord,
  { name, operations, opacity }: LayerSetting,
): Layer[] {
  const layers = convertShapeGroup(scope, lottieArray(shapes, 'фигуры'), { name, operations });
  if (layers.length < 2) return layers;
  // Opacity applies to the Lottie layer as a whole. Two overlapping shapes at 50% each would let
  // the lower one show through the upper, so several layers are accepted only at a constant 100.
  if (!isConstant(opacity, 100))
    throw new Error('Непрозрачность нескольких групп требует общего композитинга; импорт не упрощён.');
  scope.reading.warn('Группы фигур развёрнуты в отдельные редактируемые слои.');
  return layers;
}

function convertSolid({ target }: LottieScope, { sc, sw, sh }: LottieRecord, { operations }: LayerSetting): Layer {
  // Only six hex digits after the `#` pass: `#FF0000` is stored as `#ff0000`, while `#f00` or a
  // form with alpha is refused.
  if (typeof sc !== 'string' || !/^#[\da-f]{6}$/i.test(sc)) throw new Error('Некорректный цвет solid.');
  return plainBox(target, lottieNumber(sw), lottieNumber(sh), operations, { fill: sc.toLowerCase() });
}
