/*
 * Runs the real catalogue against a stubbed server and an in-memory localStorage, and checks what
 * gets installed, what is refused and which requests go out. published builds a publication with a
 * matching digest, answersOf turns it into server answers, and openCatalogue starts a catalogue
 * that collects its notices. The variables stored, isFull and end are shared by all tests and are
 * reset or called around each one, so a test may change them freely.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addonCatalog, builtInAddonPacks, userAuthor } from '#extensions/addons';
import { type StubServer, stubServer } from '#extensions/community/testing';
import { type AgePolicy, ageGateTexts, readPluginLibrary, readProvenanceRecords } from '#extensions/plugins';
import { setAnalyticsConsent } from '#platform';
import type { PackageKind } from '../PackageKind';
import { createCatalogue } from './createCatalogue';
import { readDeviceCopies } from './deviceCopies';

const plugin = {
  format: 'frestovane-plugin',
  apiVersion: 1,
  id: 'lines',
  name: 'Линии',
  description: 'Линии',
  author: 'Анна',
  version: '1',
  commands: [{ id: 'draw', name: 'Линия' }],
  code: 'vux.onCommand(() => {})',
};

/** A publication and all that the server says about it. */
function published(kind: PackageKind, content: object, changes: object = {}) {
  // The digest is taken over exactly this text, so the order of the keys and the empty creators
  // count. A package with other code gets another digest, which is how the tests below make a
  // newer or a tampered plugin.
  const text = JSON.stringify({ kind: 'extension', package: content, creators: [] });
  const agePolicy = { minimumAge: 9, classified: true, sha256: createHash('sha256').update(text).digest('hex') };
  const author = { id: 'anna', displayName: 'Анна К.', username: null, avatarUrl: null };
  const publication = {
    id: 'p',
    kind,
    name: 'Линии',
    description: 'Линии',
    version: '1',
    author,
    creators: [],
    saved: false,
    saves: 0,
    agePolicy,
    ...changes,
  };
  return { publication, package: content, agePolicy };
}

/**
 * Stands behind localStorage. Clearing it before each test keeps one test's installed packages out
 * of the next.
 */
const stored = new Map<string, string>();
/**
 * While true, only writes under keys that contain "editor-plugins" throw, and other keys are still
 * stored. This lets a test see whether a failed install leaves the remaining records alone.
 */
let isFull = false;
/**
 * Does nothing until openCatalogue puts the catalogue's closing function here, so afterEach can
 * call it in any case.
 */
let end = () => {};
beforeEach(() => {
  stored.clear();
  isFull = false;
  vi.stubGlobal('location', { origin: 'https://studio.test' });
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem(key: string, value: string) {
      if (isFull && key.includes('editor-plugins')) throw new Error('Нет места');
      stored.set(key, value);
    },
  });
});
afterEach(() => {
  end();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * Given answers replace the default empty list. The catalogue is started at once, because an
 * unstarted one treats every result as unwanted and would tell no failures.
 */
function openCatalogue(kind: PackageKind, answers: StubServer['answers'] = {}, isSignedIn = true) {
  const server = stubServer({ 'GET /api/packages': () => ({ packages: [], hasMore: false }), ...answers });
  const notices: string[] = [];
  const requireLogin = vi.fn();
  // The age 13 is above the 9 that published sets, so ordinary installs pass, and below the 16 of
  // the case that must be denied.
  const requestAge = vi.fn(async (_: AgePolicy) => 13 as const);
  const notify = (text: string) => void notices.push(text);
  const catalogue = createCatalogue({ kind, isSignedIn, requestAge, requireLogin, notify });
  end = catalogue.start();
  return { server, notices, requireLogin, requestAge, catalogue };
}

/**
 * An install is answered from two addresses: one gives the age policy, the other the package
 * itself. Keeping them apart lets a test make the two disagree.
 */
const answersOf = (answer: ReturnType<typeof published>) => ({
  'GET /api/plugins/p': () => ({ plugin: answer.agePolicy }),
  'GET /api/packages/p': () => answer,
});

test('a plugin is installed under an id of its own, and renewed when its author publishes other code', async () => {
  const first = published('extension', plugin);
  const { catalogue, server, notices } = openCatalogue('extension', answersOf(first));
  const copy = (answer: typeof first) => readDeviceCopies.extension()(answer.publication);
  expect(copy(first)).toBe('none');
  await catalogue.install(first.publication);
  expect([notices, copy(first)]).toEqual([['Добавлено в редактор'], 'installed']);

  // Only the code differs; the version stays "1". So "older" below has to come from the digest and
  // not from the version.
  const second = published('extension', { ...plugin, code: 'vux.onCommand(alert)' });
  Object.assign(server.answers, answersOf(second));
  expect(copy(second)).toBe('older');
  isFull = true;
  // The failure is caught inside the catalogue and becomes a notice, so this call does not reject.
  // It also frees the busy state, without which the third install would be ignored.
  await catalogue.install(second.publication);
  expect(notices.at(-1)).toBe('Не удалось сохранить плагины на устройстве. Если на нём нет места, удалите ненужные.');
  // The old one is still there, and so is what is known of it.
  expect(readProvenanceRecords().get('community-p')?.sha256).toBe(first.agePolicy.sha256);
  isFull = false;
  await catalogue.install(second.publication);
  expect(copy(second)).toBe('installed');
  expect(readPluginLibrary().imported).toMatchObject([{ id: 'community-p', code: 'vux.onCommand(alert)' }]);
});

// Each case replaces one answer of an otherwise good install. The first gives the policy of an
// empty package, so its digest is not the one in the publication; the third keeps the digest but
// changes the code under it.
test.each<[string, object, string]>([
  [
    'that changed after the age was asked',
    { 'GET /api/plugins/p': () => ({ plugin: published('extension', {}).agePolicy }) },
    ageGateTexts.changed,
  ],
  [
    'that is for older people',
    { 'GET /api/plugins/p': () => ({ plugin: { ...published('extension', plugin).agePolicy, minimumAge: 16 } }) },
    ageGateTexts.denied,
  ],
  [
    'whose bytes differ from its digest',
    { 'GET /api/packages/p': () => ({ ...published('extension', plugin), package: { ...plugin, code: 'harm()' } }) },
    ageGateTexts.changed,
  ],
  [
    'that became a pack',
    { 'GET /api/packages/p': () => published('addon', plugin) },
    'Тип публикации изменился. Откройте её ещё раз.',
  ],
])('a plugin %s is not installed', async (_, answers, reason) => {
  const answer = published('extension', plugin);
  const { catalogue, notices } = openCatalogue('extension', { ...answersOf(answer), ...answers });
  await catalogue.install(answer.publication);
  // Comparing the whole array also proves that no success was announced beside the refusal.
  expect(notices).toEqual([reason]);
  expect([readPluginLibrary().imported, readProvenanceRecords().size]).toEqual([[], 0]);
});

test('a pack keeps apart from a built-in one of its id, and names its author', async () => {
  // The package keeps the id of a built-in pack, and its author is the userAuthor marker. Once
  // installed, the id is made from the publication id "p" and the author is the publisher's
  // display name.
  const [pack] = builtInAddonPacks;
  const answer = published('addon', { ...pack, metadata: { ...pack.metadata, author: userAuthor } });
  const { catalogue } = openCatalogue('addon', answersOf(answer));
  await catalogue.install(answer.publication);
  expect(addonCatalog().packs.at(-1)?.metadata).toMatchObject({ id: 'community-p', author: 'Анна К.' });
});

test('the list follows the last words of a search, and guests are asked to sign in for their own', async () => {
  // Three searches follow one another with no time between them, and after 300 ms only "кот" has
  // been requested. Fake timers spare the real wait; afterEach brings the real ones back.
  vi.useFakeTimers();
  const { catalogue, server, requireLogin } = openCatalogue('addon', {}, false);
  for (const query of ['к', 'ко', 'кот']) catalogue.show('templates', query);
  await vi.advanceTimersByTimeAsync(300);
  expect(server.requests).toEqual([
    `GET /api/packages?${new URLSearchParams({ kind: 'addon', view: 'all', search: 'кот', offset: '0' })}`,
  ]);
  // A guest's own tab sends nothing, so the count stays at the one request from the search.
  // toggleSaved likewise turns to requireLogin before it reaches the server.
  catalogue.show('yours', '');
  await vi.advanceTimersByTimeAsync(300);
  expect(server.requests).toHaveLength(1);
  await catalogue.toggleSaved(published('addon', {}).publication);
  expect(requireLogin).toHaveBeenCalledTimes(1);
});

test('a plugin that a link opens counts as looked at', async () => {
  setAnalyticsConsent(true);
  const { publication, agePolicy } = published('extension', plugin);
  // Here the publication sits inside the plugin answer, since openLinked reads it from there and
  // does not ask for the package.
  const { catalogue, server } = openCatalogue('extension', {
    'GET /api/plugins/p': () => ({ plugin: { ...agePolicy, publication } }),
    'POST /api/packages/p/view': () => ({ counted: true }),
  });
  // openDetails does not wait for the view to be counted, so the last check also expects that
  // request to have gone out by the time openLinked ends.
  await catalogue.openLinked('p');
  expect(catalogue.store.getState().details?.id).toBe('p');
  expect(server.requests).toContain('POST /api/packages/p/view');
});
