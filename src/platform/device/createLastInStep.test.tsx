/*
 * Plays through what createLastInStep notes about the beginning of edits and when find gives it
 * back. Each call makes an instance with its own queue, and all share one database, so two
 * instances stand for two pages. Notes outlast a test, hence the cleanup.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { createLastInStep } from './createLastInStep';

/**
 * With 60 seconds, find accepts edits younger than 61, since it adds one for the rounding.
 */
const askAge = async () => 60;

test('the next page knows what edits began from, until they go on from a later version or the cloud has them', async () => {
  const [earlier, next] = [createLastInStep('projects'), createLastInStep('projects')];
  onTestFinished(() => earlier.forget('star'));
  const find = (baseVersion: number, page = next) => page.find('star', { dirty: true, baseVersion }, askAge);
  for (const baseVersion of [1, 2]) {
    const inStep = { dirty: false, baseVersion };
    earlier.noteEdit('star', inStep);
    // The other instance's queue doesn't wait for this write, so the note may come a little later.
    await vi.waitFor(async () => expect(await find(baseVersion)).toEqual(inStep));
  }
  // A key has one note, and that of version 2 has replaced the first.
  expect(await find(1)).toBeUndefined();
  expect(await find(2, createLastInStep('designs'))).toBeUndefined();
  earlier.forget('star');
  await vi.waitFor(async () => expect(await find(2)).toBeUndefined());
});

// The greater of both clocks counts: 30 and 90 give 90, which is over 61. A negative age by the
// first clock counts as infinite.
test.each([
  ['goes right', 30, 30, true],
  ['was set back to before them', -10_000, 30, false],
  ['was set back by less than their age', 30, 90, false],
  ['went on while the device slept', 90, 30, false],
])(
  'edits go on top of a version that was there before them, by a clock that %s',
  async (_, seconds, pageSeconds, isFound) => {
    const notes = createLastInStep('projects');
    onTestFinished(() => notes.forget('star'));
    const inStep = { dirty: false, baseVersion: 1 };
    // noteEdit reads both clocks before it queues the write, so the mocks below don't change the
    // note.
    notes.noteEdit('star', inStep);
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + seconds * 1000);
    vi.spyOn(performance, 'now').mockReturnValue(performance.now() + pageSeconds * 1000);
    const found = await notes.find('star', { dirty: true, baseVersion: 1 }, askAge);
    expect(found).toEqual(isFound ? inStep : undefined);
  },
);

test('only what the device still has edits of stays', async () => {
  const notes = createLastInStep('designs');
  const inStep = { dirty: false, baseVersion: 1 };
  // `old` doesn't say whether it is dirty, and tidy drops a note only for a missing copy or an
  // explicit false.
  const copies: Record<string, { dirty?: boolean }> = { edited: { dirty: true }, old: {}, sent: { dirty: false } };
  const keys = [...Object.keys(copies), 'deleted'];
  onTestFinished(() => keys.forEach(notes.forget));
  for (const key of keys) notes.noteEdit(key, inStep);
  await notes.tidy(async (key) => copies[key]);
  const found = await Promise.all(keys.map((key) => notes.find(key, { dirty: true, baseVersion: 1 }, askAge)));
  expect(found).toEqual([inStep, inStep, undefined, undefined]);
});
