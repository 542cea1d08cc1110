/*
 * Picks a converter by the layer's `ty`: 4 gives the layers of a shape group, 1 a filled box, 0 an
 * instance of a composition, and everything else throws. The converters place their content by
 * `steps`, while `times` serves only the composition, which needs it to find the part of its
 * source that shows. `opacity` is merely checked here; convertLottieLayers fades the returned
 * layers with it afterwards.
 */
import type { Layer } from '#animation/document';
import { type LottieRecord, lottieArray, lottieNumber } from '../file/lottieValues';
import { type AnimatedValue, isConstant } from '../keys/AnimatedValue';
import type { LottieScope } from '../LottieReading';
import { convertShapeGroup } from '../shapes/convertShapeGroup';
import type { TransformStep } from '../transforms/TransformStep';
import { convertPrecomposition } from './convertPrecomposition';
import { plainBox } from './plainBox';

/** What is known of a Lottie layer before its content is read. */
export interface LayerSetting {
  name: string;
  /**
   * From the outermost ancestor's transform inwards to the layer's own, so a step added at the end
   * acts closest to the content.
   */
  steps: TransformStep[];
  opacity: AnimatedValue;
  times: LayerTimes;
}

export type LayerTimes = Pick<Layer, 'inPoint' | 'outPoint'>;

/** The layers that show what a Lottie layer holds. */
export function convertLayerContent(scope: LottieScope, layer: LottieRecord, setting: LayerSetting): Layer[] {
  if (layer.ty === 4) return convertShapes(scope, layer, setting);
  if (layer.ty === 1) return [convertSolid(scope, layer, setting)];
  if (layer.ty === 0) return [convertPrecomposition(scope, layer, setting)];
  if (layer.ty === 5)
    throw new Error(
      'Текстовые слои Lottie не представлены текстовой моделью анимационного редактора Vux; преобразуйте текст в контуры.',
    );
  throw new Error(`Тип слоя ${String(layer.ty).slice(0, 20)} пока не импортируется. Внешние ресурсы не загружаются.`);
}

function convertShapes(scope: LottieScope, { shapes }: LottieRecord, { name, steps, opacity }: LayerSetting): Layer[] {
  const layers = convertShapeGroup(scope, lottieArray(shapes, 'фигуры'), { name, steps });
  // A single layer may have any opacity, since the caller fades it as a whole. Two or more would
  // be faded one by one and show through each other where they overlap, hence the demand for a
  // constant 100 below.
  if (layers.length < 2) return layers;
  if (!isConstant(opacity, 100))
    throw new Error('Непрозрачность нескольких групп требует общего композитинга; импорт не упрощён.');
  scope.reading.warn('Группы фигур развёрнуты в отдельные редактируемые слои.');
  return layers;
}

function convertSolid({ target }: LottieScope, { sc, sw, sh }: LottieRecord, { steps }: LayerSetting): Layer {
  // Exactly six hexadecimal digits pass, in either case; a short form such as "#fff" is refused.
  if (typeof sc !== 'string' || !/^#[\da-f]{6}$/i.test(sc)) throw new Error('Некорректный цвет solid.');
  return plainBox(target, lottieNumber(sw), lottieNumber(sh), steps, { fill: sc.toLowerCase() });
}
