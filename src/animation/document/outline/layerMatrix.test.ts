/*
 * Checks that the ways of placing a layer agree: the SVG attribute, the style set by moveLayer,
 * single points and the axes each become six matrix numbers, which are compared with those of
 * layerMatrix. The way back is joined with it too, and must cancel it.
 */
import { expect, test } from 'vitest';
import { type Affine, joinAffines } from '#basics';
import { readTransformList } from '#svg';
import { frameAxes, layerAxes } from '../drawing/Axes';
import { moveLayer } from '../drawing/layerPlace';
import { restValue } from '../keyframes/restValue';
import { animatableProperties, type Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { layerMatrix, layerMatrixBack, unplaced } from './layerMatrix';
import { layerPointToParent } from './layerPointToParent';
import { layerTransformAttribute } from './layerTransform';

const still = createLayer('rectangle', createProject());
/**
 * Every property leaves its rest value, by 0.5, 0.625, 0.75 and so on, so a step that one way
 * skips cannot hide behind a 0 or a scale of 1.
 */
const moved: Layer = {
  ...still,
  ...Object.fromEntries(
    animatableProperties.map((property, k) => [property, restValue(still, property) + 0.5 + k / 8]),
  ),
};

function styleOf(pose: Layer): string {
  const group = { removeAttribute: () => {}, style: { transform: '' } };
  moveLayer(group as never, still, pose);
  return group.style.transform;
}

/**
 * The origin lands on the offset; the unit points less that offset give the two columns. With the
 * origin at (5, 7) and (1, 0) at (7, 7), the first column is (2, 0).
 */
function matrixOfPoints(place: (point: [number, number]) => readonly number[]): Affine {
  const [e, f] = place([0, 0]);
  const [right, down] = [place([1, 0]), place([0, 1])];
  return [right[0] - e, right[1] - f, down[0] - e, down[1] - f, e, f];
}

test('a layer with another value in every property lies at one place, whoever asks', () => {
  const { right, down } = layerAxes(moved, frameAxes());
  // Only directions are taken from the axes, so their matrix borrows its offset from here.
  const [, , , , x, y] = layerMatrix(moved);
  const places = {
    drawn: readTransformList(layerTransformAttribute(moved)),
    moved: readTransformList(styleOf(moved).replace(/px|deg/g, '')),
    points: matrixOfPoints((point) => layerPointToParent(moved, point)),
    axes: [...right, ...down, x, y],
  };
  // Adding 0 turns -0 into 0, which toEqual would tell apart.
  const rounded = (matrix: Affine) => matrix.map((value) => Number(value.toFixed(4)) + 0);
  for (const [who, place] of Object.entries(places)) expect(rounded(place), who).toEqual(rounded(layerMatrix(moved)));
  const identity = [1, 0, 0, 1, 0, 0];
  expect(rounded(joinAffines(layerMatrixBack(moved), layerMatrix(moved)))).toEqual(identity);
  expect(rounded(readTransformList(layerTransformAttribute({ ...moved, ...unplaced })))).toEqual(identity);
});
