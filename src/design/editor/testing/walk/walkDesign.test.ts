/*
 * Runs one walk whose seed and number of steps come from the environment, 1 and 100 by default, so
 * a failed walk can be repeated. A hundred steps get 160 seconds.
 */
import { expect, test } from 'vitest';
import { loadLayoutEngine } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { walkDesign } from './walkDesign';

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 100);

test('whatever is done to a design, nothing is lost and all can be taken back', {
  timeout: 60_000 + steps * 1000,
}, async () => {
  loadTestFonts(await loadDrawingLibrary());
  await loadLayoutEngine();
  await expect(walkDesign(seed, steps)).resolves.toBeUndefined();
});
