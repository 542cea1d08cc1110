/*
 * Checks which card `createPreviews` makes active, when its project is requested and when it
 * counts as playing. The tests report visible shares through `see`, move the fake clock past the
 * loading delay, and read the result from the store or through `isPlaying`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { type StubServer, stubServer } from '../testing/stubServer';
import { createPreviews, isPlaying } from './createPreviews';

let server: StubServer;

beforeEach(() => {
  vi.useFakeTimers();
  const answers = ['a', 'b', 'c', 'd'].map((id) => [
    `GET /api/community/${id}`,
    () => ({ work: { id, project: createProject(id) } }),
  ]);
  server = stubServer(Object.fromEntries(answers));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const open = (isStill = false) => {
  const previews = createPreviews(
    null,
    () => isStill,
    () => {},
  );
  const plays = (id: string) => isPlaying(previews.store.getState(), id);
  // The default of 300 ms outlasts the 250 ms for which a card must stay active before it loads.
  // 'other' lies above the least share of 0.15, so it loses just because 0.9 is more.
  const stayWith = async (id: string, milliseconds = 300) => {
    previews.see(
      new Map([
        ['other', 0.2],
        [id, 0.9],
      ]),
    );
    await vi.advanceTimersByTimeAsync(milliseconds);
  };
  return { previews, plays, stayWith };
};

test('the card that shows most plays once the user stays with it, and the last three are kept', async () => {
  const { previews, plays, stayWith } = open();
  await stayWith('a', 200);
  // After 200 ms the request for 'a' is still waiting, and making 'b' active cancels it.
  await stayWith('b');
  expect(server.requests).toEqual(['GET /api/community/b']);
  expect([plays('a'), plays('b')]).toEqual([false, true]);
  // With 'b' there already, 'd' makes three; 'a' is the fourth and pushes out 'b', the oldest.
  for (const id of ['c', 'd', 'a']) await stayWith(id);
  expect([...previews.store.getState().projects.keys()]).toEqual(['c', 'd', 'a']);
});

test('on a device that asks for less motion a card plays only when its button is pressed', async () => {
  const { previews, plays, stayWith } = open(true);
  // The project is loaded here too, but the card starts paused, so the first press plays it
  // without another request.
  await stayWith('a');
  expect(plays('a')).toBe(false);
  previews.toggle('a');
  expect(plays('a')).toBe(true);
  previews.toggle('a');
  expect(plays('a')).toBe(false);
});

test('a preview that failed can be loaded again', async () => {
  const answer = server.answers['GET /api/community/a'];
  server.answers['GET /api/community/a'] = () => {
    throw new Error('Сервер занят');
  };
  const { previews, plays, stayWith } = open();
  await stayWith('a');
  expect(previews.store.getState()).toMatchObject({ error: 'Сервер занят', isLoading: false });
  server.answers['GET /api/community/a'] = answer;
  // Seeing 'a' again would change nothing, as it is still the active card. `load` starts over,
  // including the delay.
  previews.load();
  await vi.advanceTimersByTimeAsync(300);
  expect(plays('a')).toBe(true);
});
