/*
 * Flattens the shapes of a group, nested ones included, into the contours of a single path layer.
 * Each shape is made into a layer just to obtain its contours, which are then moved by the shape's
 * steps and position and, where asked, reversed. As the result is fixed points, whatever moves
 * within the group is refused.
 */
import { contourFields, createLayer, type Layer } from '#animation/document';
import { joinAffines, type PathPoint, type Subpath, translation } from '#basics';
import { placeContours } from '#svg';
import type { LottieRecord } from '../file/lottieValues';
import { staticNumbers } from '../keys/staticValue';
import type { LottieScope } from '../LottieReading';
import { matrixOfSteps } from '../transforms/matrixOfSteps';
import { isAtRest } from '../transforms/TransformStep';
import { contoursOf } from './contoursOf';
import { hasMiddle, shapeLayer } from './shapeLayer';
import { shapesWithin } from './shapesWithin';

/** Several shapes as the contours of one path, so that one may cut a hole into another. */
export function compoundLayer(scope: LottieScope, items: readonly LottieRecord[]): Layer {
  const contours = shapesWithin(scope, items).flatMap(({ shape, steps }) => {
    const layer = shapeLayer(scope, shape);
    if (Object.keys(layer.tracks).length || !steps.every(isAtRest))
      throw new Error('Анимированная геометрия составной фигуры пока не поддерживается.');
    const own = contoursOf(layer);
    // Points made here from a shape that isn't a path are added to the count; such a shape has
    // exactly one contour, so `own[0]` exists.
    if (layer.kind !== 'path') scope.reading.count('points', own[0].points.length);
    const [x, y] = hasMiddle(shape) ? staticNumbers(shape.p, 'позиции фигуры', { fallback: [0, 0] }) : [0, 0];
    // The shape's position applies first and the steps around it afterwards, so a scaled group
    // scales the position as well.
    const placed = placeContours(own, joinAffines(matrixOfSteps(steps), translation(x, y)));
    return shape.d === reversed && hasMiddle(shape) ? placed.map(turnedRound) : placed;
  });
  if (!contours.length) throw new Error('Некорректный контур Lottie.');
  return createLayer('path', scope.target, { x: 0, y: 0, ...contourFields(contours) });
}

/** The direction of a contour matters where others overlap it. Paths have their own, whatever the file says. */
const reversed = 3;

/**
 * Reversing the points alone would bend the curve wrongly: the handle that led out of a point now
 * leads into it, so the two are swapped. A missing handle counts as 0.
 */
function turnedRound({ points, closed }: Subpath): Subpath {
  const turned = points.map(
    ({ x, y, inX = 0, inY = 0, outX = 0, outY = 0 }): PathPoint => ({
      x,
      y,
      inX: outX,
      inY: outY,
      outX: inX,
      outY: inY,
    }),
  );
  return { points: turned.reverse(), closed };
}
