import { expect, test, vi } from 'vitest';
import { createLastInStep } from './createLastInStep';

test('another window knows what edits began from, until they go on from a later version', async () => {
  const [here, there] = [createLastInStep(), createLastInStep()];
  const askAge = vi.fn(async () => 60);
  const find = (baseVersion: number) => there.find('star', { dirty: true, baseVersion }, askAge);
  for (const baseVersion of [1, 2]) {
    const inStep = { dirty: false, baseVersion };
    here.noteEdit('star', inStep);
    await expect.poll(() => find(baseVersion)).toEqual(inStep);
  }
  await expect.poll(() => find(1)).toBeUndefined();
});
