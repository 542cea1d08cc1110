import {
  createLayer,
  isRecord,
  type Layer,
  type LayerGradient,
  type PathPoint,
  pointSpan,
  type Subpath,
} from '#animation/document';
import { placeContours } from '../../svg/geometry/placeContours';
import { joinTransforms, translation } from '../../svg/geometry/transforms';
import type { LottieScope } from '../LottieReading';
import { withValues } from '../values/applyTransformOperations';
import { type LottieRecord, lottieArray, lottieName, lottieNumber } from '../values/lottieValues';
import { isAtRest, matrixOfSteps } from '../values/matrixOfSteps';
import { isKeyed, readLottieProperty } from '../values/readLottieProperty';
import { staticValue } from '../values/staticValue';
import type { TransformOperation } from '../values/TransformOperation';
import { outlineOf, placeShape } from './placeShape';
import { readLottieContour } from './readLottieContour';
import type { ShapePaint } from './ShapePaint';
import { shapesWithin } from './shapesWithin';
import { starContour } from './starContour';

interface GeometrySetting {
  name: string;
  operations: readonly TransformOperation[];
  paint: ShapePaint;
}

/** One layer for all shapes that a group paints together. */
export function convertGeometry(scope: LottieScope, items: readonly LottieRecord[], setting: GeometrySetting): Layer {
  const { name, operations, paint } = setting;
  const [first] = items;
  const isSingle = items.length === 1 && first.ty !== 'gr';
  const layer = isSingle ? shapeLayer(scope, first) : compoundLayer(scope, items);
  const painted = withValues(
    { ...layer, ...paint.look, name: isSingle ? lottieName(first.nm, name) : name },
    ['strokeWidth'],
    [paint.strokeWidth],
  );
  if (!isSingle || !hasMiddle(first)) return placeShape(anchorGradients(painted), operations);
  const hasGradient = paint.look.fillGradient || paint.look.strokeGradient;
  if (hasGradient && isRecord(first.p) && isKeyed(first.p))
    throw new Error('Анимированное смещение фигуры относительно градиента пока не поддерживается.');
  const toMiddle: TransformOperation = {
    kind: 'translate',
    values: [readLottieProperty(scope, first.p, 0, 0), readLottieProperty(scope, first.p, 1, 0)],
  };
  const anchored = hasGradient ? anchorGradients(painted, readPosition(first, 'позиции фигуры с градиентом')) : painted;
  return placeShape(anchored, [...operations, toMiddle]);
}

/** Whether the shape is drawn around a position of its own. */
function hasMiddle({ ty }: LottieRecord): boolean {
  return ty !== 'sh';
}

/** The shape without its position and paint. */
function shapeLayer(scope: LottieScope, shape: LottieRecord): Layer {
  const plain = { x: 0, y: 0, cornerRadius: 0, closed: true };
  if (shape.ty === 'sh' || shape.ty === 'sr') {
    const contour =
      shape.ty === 'sr'
        ? starContour(shape)
        : readLottieContour(scope.reading, staticValue(shape.ks, 'геометрии контура'));
    return createLayer('path', scope.target, { ...plain, ...contour, ...sizeOf([contour]) });
  }
  const size = [readLottieProperty(scope, shape.s, 0, 0), readLottieProperty(scope, shape.s, 1, 0)];
  if (shape.ty === 'el') return withValues(createLayer('ellipse', scope.target, plain), ['width', 'height'], size);
  const radius = readLottieProperty(scope, shape.r, 0, 0);
  return withValues(
    createLayer('rectangle', scope.target, plain),
    ['width', 'height', 'cornerRadius'],
    [...size, radius],
  );
}

/** Several shapes as the contours of one path, so that one may cut a hole into another. */
function compoundLayer(scope: LottieScope, items: readonly LottieRecord[]): Layer {
  const contours = shapesWithin(scope, items).flatMap(({ shape, operations }) => {
    const layer = shapeLayer(scope, shape);
    if (Object.keys(layer.tracks).length || !operations.every(isAtRest))
      throw new Error('Анимированная геометрия составной фигуры пока не поддерживается.');
    const contour = layer.kind === 'path' ? { points: layer.points, closed: layer.closed } : outlineOf(layer);
    if (layer.kind !== 'path') scope.reading.count('points', contour.points.length);
    const [x, y] = hasMiddle(shape) ? readPosition(shape, 'позиции фигуры') : [0, 0];
    const placed = placeContours([contour], joinTransforms(matrixOfSteps(operations), translation(x, y)));
    return shape.d === reversed ? placed.map(turnedRound) : placed;
  });
  const [first, ...subpaths] = contours;
  if (!first) throw new Error('Некорректный контур Lottie.');
  return createLayer('path', scope.target, {
    ...{ x: 0, y: 0, cornerRadius: 0 },
    ...{ ...first, ...sizeOf(contours) },
    ...(subpaths.length && { subpaths }),
  });
}

/** The direction of a contour matters where others overlap it. */
const reversed = 3;

function turnedRound({ points, closed }: Subpath): Subpath {
  const turned = points.map(
    ({ x, y, inX = 0, inY = 0, outX = 0, outY = 0 }): PathPoint => ({
      ...{ x, y },
      ...{ inX: outX, inY: outY, outX: inX, outY: inY },
    }),
  );
  return { points: turned.reverse(), closed };
}

function sizeOf(contours: readonly Subpath[]): Pick<Layer, 'width' | 'height'> {
  const [width, height] = pointSpan(contours);
  return { width, height };
}

function readPosition({ p }: LottieRecord, label: string): number[] {
  return lottieArray(staticValue(p, label, [0, 0]), label).map((value) => lottieNumber(value));
}

/** The layer with gradients that stay where they are on its shape, whose middle lies at (`x`, `y`) of their coordinates. */
function anchorGradients(layer: Layer, [x, y]: readonly number[] = [0, 0]): Layer {
  const { width, height, fillGradient, strokeGradient, tracks } = layer;
  if (!fillGradient && !strokeGradient) return layer;
  if (tracks.width || tracks.height)
    throw new Error('Анимированный размер фигуры с фиксированным градиентом пока не импортируется без потерь.');
  const anchored = (gradient: LayerGradient) => ({ ...gradient, width, height, matrix: [1, 0, 0, 1, -x, -y] });
  return {
    ...layer,
    ...(fillGradient && { fillGradient: anchored(fillGradient) }),
    ...(strokeGradient && { strokeGradient: anchored(strokeGradient) }),
  };
}
