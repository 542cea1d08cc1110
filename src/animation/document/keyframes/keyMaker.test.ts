/*
 * Follows a maker's name through key ids that are made anew twice and through a cut of the track.
 */
import { expect, test } from 'vitest';
import { applyMotionPreset } from '../motion/applyMotionPreset';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { layerWithNewIds } from '../project/layerWithNewIds';
import { keyMaker } from './keyMaker';
import { keysWithin } from './keysWithin';

test('keys tell which ready motion they come from, also in copies and in films that cut them', () => {
  const layer = applyMotionPreset(createLayer('star', createProject('Film')), 'slide-in-left', 3);
  const { x = [] } = layerWithNewIds(layerWithNewIds(layer)).tracks;
  // The 2 asks for exactly two keys from the cut; one added at 0.3 s takes its maker from the
  // whole track.
  expect([...x, ...keysWithin(x, 0.3)].map(keyMaker)).toEqual(Array(x.length + 2).fill('slide-in-left'));
  expect(keyMaker({ id: 'drawn_by_hand' })).toBeUndefined();
});
