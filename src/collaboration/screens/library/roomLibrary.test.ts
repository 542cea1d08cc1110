/*
 * Runs the library from createRoomLibrary against a table of canned server answers and checks the
 * list it shows, what it sends and which rooms it opens. The open helper builds and starts a
 * library with a device cache of one room, and each test replaces the answers or services that
 * matter to it. Lists load in the background after start, so tests of the list poll the store,
 * while tests of an action await run and then read the recorded arrays.
 */
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { CollaborationRoom } from '#collaboration/session';
import { createRoomLibrary, type ListedRoom, newProjectId, type RoomLibraryServices } from './createRoomLibrary';

const cat = createProject('Кот');
const listed: ListedRoom = { id: 'room', title: 'Кот', role: 'editor', revision: 3 };
const room = { id: 'room', project: cat } as CollaborationRoom;
/**
 * Returns a function, so the rejected promise comes into being only when the request is made and
 * is not left unhandled before that.
 */
const refusal = (status: number) => () => Promise.reject(Object.assign(new Error(`Ответ ${status}`), { status }));

/** `answers` are by "METHOD path". */
function open(answers: Record<string, unknown>, changes: Partial<RoomLibraryServices> = {}) {
  const opened: CollaborationRoom[] = [];
  // Holds only the requests that have a body, parsed back from JSON, so plain GETs never show up
  // in it.
  const sent: Record<string, unknown>[] = [];
  const library = createRoomLibrary({
    userId: 'anna',
    origin: 'https://studio.test',
    currentOrigin: () => 'https://studio.test',
    async request(path, { method = 'GET', body } = {}) {
      if (body) sent.push(JSON.parse(String(body)));
      // The path loses its common prefix before the lookup: a GET of
      // /api/collaboration/projects/room reads the key "GET projects/room". A request without an
      // entry resolves to undefined and doesn't fail.
      const answer = answers[`${method} ${path.replace('/api/collaboration/', '')}`];
      return typeof answer === 'function' ? answer() : answer;
    },
    listCachedRooms: async () => [{ ...listed, title: 'Кот с устройства' }],
    listUnsentRooms: async () => [],
    readCachedRoom: async (_, __, id) => (id === 'room' ? room : undefined),
    projects: () => [cat],
    readProject: async () => cat,
    onRequireLogin() {},
    onOpen: async (each) => void opened.push(each),
    ...changes,
  });
  const end = library.start();
  return { library, opened, sent, end };
}

test.each([
  ['the server’s list', { projects: [listed] }, { isOffline: false, message: '' }, ['Кот']],
  [
    'without the server, what the device has',
    refusal(500),
    { isOffline: true, message: 'Нет связи с сервером. Показаны проекты, сохранённые на этом устройстве.' },
    ['Кот с устройства'],
  ],
  ['after a refusal, nothing but the reason', refusal(403), { isOffline: false, message: 'Ответ 403' }, []],
])('shows %s', async (_, answer, state, titles) => {
  const { library } = open({ 'GET projects': answer });
  await vi.waitFor(() => expect(library.store.getState()).toMatchObject({ ...state, isLoading: false }));
  expect(library.store.getState().rooms.map(({ title }) => title)).toEqual(titles);
});

test('what only this device has stays within reach when the server doesn’t know it or the access has ended', async () => {
  const withId = (id: string) => ({ ...listed, id });
  const { library, opened } = open(
    { 'GET projects': { projects: [{ ...listed, id: 'other', archived: true }] }, 'GET projects/room': refusal(403) },
    {
      listUnsentRooms: async () => [withId('unsent'), withId('other')],
      // Four cached rooms, but three are expected below: the one with cat.id drops out, as
      // projects() already holds a project with that id. "other" is on the server's list too, so
      // it keeps the server's archived flag and isn't marked isOnlyHere.
      listCachedRooms: async () => [listed, withId('unsent'), withId('other'), withId(cat.id)],
    },
  );
  await vi.waitFor(() =>
    expect(library.store.getState().rooms).toEqual([
      { ...listed, id: 'unsent', hasUnsent: true, isOnlyHere: true },
      { ...listed, id: 'other', archived: true, hasUnsent: true },
      { ...listed, isOnlyHere: true },
    ]),
  );
  // Runs after the list has settled. The server answers 403 here, yet the cached room opens, while
  // the same 403 in the last test rejects.
  await library.run({ type: 'library.open', id: 'room' });
  expect(opened).toEqual([room]);
});

/**
 * Eleven repeats make 44 characters, cut to the 43 that a token must have. The pattern covers both
 * letter cases, "_" and "-".
 */
const token = 'aZ_-'.repeat(11).slice(0, 43);

test.each([
  ['a code', token],
  ['a link', ` http://192.168.0.2:4600/#vux-collab=${token} `],
  ['a link in brackets', `http://192.168.0.2:4600/#vux-collab=${token}),`],
])('%s leads into the project', async (_, invitation) => {
  const { library, opened, sent } = open({ 'GET projects': { projects: [] }, 'POST join': { room } });
  await library.run({ type: 'library.join', invitation });
  expect(sent).toEqual([{ token }]);
  expect(opened).toEqual([room]);
});

// One character too few (42), one too many (44), and the same 44 inside a link. The surplus "a"
// could belong to a token, so it isn't dropped like a bracket or comma.
test.each([token.slice(1), `${token}a`, `https://studio.test/#vux-collab=${token}a`])(
  '%s is no invitation and asks nobody',
  async (invitation) => {
    const { library, sent } = open({ 'GET projects': { projects: [] } });
    await expect(library.run({ type: 'library.join', invitation })).rejects.toThrow(
      'Введите ссылку или код приглашения.',
    );
    expect(sent).toEqual([]);
  },
);

test('a project is shared under its new name, and what can’t be shared isn’t sent', async () => {
  const broken = { ...cat, id: 'broken', fps: -1 };
  const { library, sent } = open(
    { 'GET projects': { projects: [] }, 'POST projects': { room } },
    { readProject: async ({ id }) => (id === 'broken' ? broken : cat) },
  );
  await library.run({ type: 'library.create', localProjectId: cat.id, name: ' Наш кот ' });
  await library.run({ type: 'library.create', localProjectId: newProjectId, name: 'Пёс' });
  await expect(library.run({ type: 'library.create', localProjectId: 'broken', name: 'Ёж' })).rejects.toThrow();
  // The array must match in length as well, so two entries prove that the broken project was never
  // sent. The first title has also lost its outer spaces.
  expect(sent).toMatchObject([{ project: { id: cat.id, title: 'Наш кот' } }, { project: { title: 'Пёс' } }]);
});

test('an offline project opens from the device; a refused one, or one of another account, doesn’t open', async () => {
  const offline = open({ 'GET projects': refusal(0), 'GET projects/room': refusal(0) });
  await offline.library.run({ type: 'library.open', id: 'room' });
  expect(offline.opened).toEqual([room]);
  const refused = open({ 'GET projects/room': refusal(403) });
  await expect(refused.library.run({ type: 'library.open', id: 'room' })).rejects.toThrow('Ответ 403');
  const left = open({
    'GET projects/room'() {
      // Ends the library while its own request is under way, so the room arrives after the end and
      // must not open.
      left.end();
      return { room };
    },
  });
  await expect(left.library.run({ type: 'library.open', id: 'room' })).rejects.toThrow('Аккаунт изменился.');
  expect([...refused.opened, ...left.opened]).toEqual([]);
});
