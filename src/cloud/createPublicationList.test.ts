/*
 * Runs the list against a source that slices an array in memory, under fake timers, so that
 * nothing waits for the real typing pause.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createPublicationList } from './createPublicationList';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('whoever deletes the last publication of a page comes to the page before', async () => {
  const published = Array.from({ length: 25 }, (_, index) => index);
  const list = createPublicationList({
    isSignedIn: true,
    isWanted: () => true,
    fetchPage: async (_view, _query, offset) => ({
      publications: published.slice(offset, offset + 24),
      hasMore: published.length > offset + 24,
    }),
  });
  // Running the timers to the end also covers the second load, which an empty page sets off
  // through `turnPage(-1)`.
  const loaded = async () => {
    await vi.runAllTimersAsync();
    const { publications, page, hasMore, isLoading } = list.store.getState();
    return { first: publications[0], page, hasMore, isLoading };
  };
  list.show('yours', '');
  expect(await loaded()).toEqual({ first: 0, page: 0, hasMore: true, isLoading: false });
  list.turnPage(1);
  expect(await loaded()).toEqual({ first: 24, page: 1, hasMore: false, isLoading: false });
  // With 24 left, page 1 asks from offset 24 and gets nothing. Page 0 then has 24 > 24, so
  // `hasMore` is false.
  published.pop();
  list.load();
  expect(await loaded()).toEqual({ first: 0, page: 0, hasMore: false, isLoading: false });
});
