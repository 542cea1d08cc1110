/*
 * Checks that a layer saved before grouping goes back into the group at its present place there,
 * with the saved opacity.
 */
import { expect, test } from 'vitest';
import { groupLayersIntoComposition, listAllLayers } from '#animation/document';
import { sharedStar, withLayer } from '../testing';
import { variantInPlace } from './variantInPlace';

test('a variant takes the place of its layer in a group, too, where places count from another corner', () => {
  const project = sharedStar();
  const [saved] = withLayer(project, 'star', { opacity: 30 }).layers;
  const grouped = groupLayersIntoComposition(project, ['star', 'box']).project;
  const inPlace = variantInPlace(grouped, { layerId: 'star' }, saved);
  const [before, after] = [grouped, inPlace ?? grouped].map((each) =>
    listAllLayers(each).find(({ id }) => id === 'star'),
  );
  // Guards the test itself: if both places were equal, putting the layer back without a shift
  // would pass too.
  expect(before?.x).not.toBe(saved.x);
  expect(after).toEqual({ ...before, opacity: 30 });
});
