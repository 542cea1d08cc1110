/*
 * Checks that the Lottie writer doesn't lose a property that the SVG picture shows. Each case
 * changes one property at a time, by a plain value or by keys, and compares both outputs with
 * those of the unchanged layer.
 */
import { expect, test } from 'vitest';
import {
  type AnimatableProperty,
  animatableProperties,
  type Layer,
  projectToSvg,
  restValue,
} from '#animation/document';
import { ball, emptyScene, keys, shape } from '../testing/vectorScenes';
import { writeLottie } from './writeLottie';

const star = shape('star', 200, 200, { stroke: '#000000', strokeWidth: 2, cornerRadius: 3 });
const group = shape('rectangle', 200, 200, { compositionId: ball.id });

/**
 * 100 becomes 70. Zero would stay zero, so it becomes 5.
 */
const other = (value: number) => value * 0.7 || 5;

test.each<[string, Layer, (property: AnimatableProperty, value: number) => Partial<Layer>]>([
  ['a shape', star, (property, value) => ({ [property]: other(value) })],
  ['a shape with keys', star, (property, value) => ({ tracks: { [property]: keys([0, value], [1, other(value)]) } })],
  ['a group', group, (property, value) => ({ [property]: other(value) })],
  ['a group with keys', group, (property, value) => ({ tracks: { [property]: keys([0, value], [1, other(value)]) } })],
])('Lottie says each property that shows in the picture of %s', (_, layer, change) => {
  const texts = (shown: Layer) => {
    const project = { ...emptyScene, compositions: [ball], layers: [shown] };
    // The picture is taken at second 1, where the second key has brought the changed value in
    // full.
    return [projectToSvg(project, 1), JSON.stringify(writeLottie(project))];
  };
  const [picture, file] = texts(layer);
  const changed = animatableProperties.map((property) => {
    const [nextPicture, nextFile] = texts({ ...layer, ...change(property, restValue(layer, property)) });
    return { property, shows: nextPicture !== picture, isWritten: nextFile !== file };
  });
  // A property that changes nothing in the picture may be missing from the file.
  expect(changed.filter(({ shows, isWritten }) => shows && !isWritten)).toEqual([]);
  // Without this the test would also pass if no change showed at all.
  expect(changed.filter(({ shows }) => shows).length).toBeGreaterThan(7);
});
