/*
 * Checks what the request functions put on the wire: method, path with query, and body. A stubbed
 * `fetch` answers in place of a server, and `sent` reads back its last call, so each test acts
 * first and then compares. The later tests follow the consent to analytics, which decides whether
 * counts are sent at all and which flag a fork carries.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setAnalyticsConsent, setServerAddress, withdrawAnalytics } from '#platform';
import { createTestStorage } from '#platform/testing';
import {
  deleteCloudProject,
  getCloudProject,
  listCloudProjects,
  projectQuery,
  uploadCloudProject,
} from './cloudProjects';
import { countInstall, countView } from './communityCounters';
import { forkCommunityWork, loadFeed, searchCommunity } from './communityRequests';
import { getPackage, listPackages } from './packageRequests';

const request = vi.fn<typeof fetch>();
let storage = createTestStorage();

beforeEach(() => {
  storage = createTestStorage();
  vi.stubGlobal('localStorage', storage);
  vi.stubGlobal('fetch', request);
  // Makes a new response for each call, because the body of one can be read only once. The reset
  // also forgets earlier calls, which `sent` would otherwise find.
  request.mockReset().mockImplementation(async () => Response.json({}));
});

afterEach(() => vi.unstubAllGlobals());

/**
 * The body is parsed again from its JSON, where undefined fields are gone: a first upload shows no
 * `version`, while version 0 stays.
 */
const sent = () => {
  const [path, options] = request.mock.lastCall ?? [];
  return [options?.method, path, options?.body && JSON.parse(String(options.body))];
};

/**
 * The space in the id shows that paths are encoded, as `a%20b`.
 */
const project = { id: 'a b' } as Parameters<typeof uploadCloudProject>[0];

// Each row has a name, the call, and the expected method, path and body. Zeros must survive
// (`version`, `limit`, `age`), while the feed drops an empty `view`. The feed writes a space as
// `+`, since it builds its query with `URLSearchParams`.
test.each<[string, () => Promise<unknown>, unknown[]]>([
  [
    'a first upload',
    () => uploadCloudProject(project, undefined, 'u'),
    ['PUT', '/api/projects/a%20b?userId=u', { project }],
  ],
  [
    'a later upload',
    () => uploadCloudProject(project, 0, 'u'),
    ['PUT', '/api/projects/a%20b?userId=u', { project, version: 0 }],
  ],
  ['all projects', () => listCloudProjects('u'), ['GET', '/api/projects?userId=u', undefined]],
  [
    'their list',
    () => listCloudProjects('u', { a: 3 }),
    ['POST', '/api/projects/list?userId=u', { versions: { a: 3 }, withoutContent: true }],
  ],
  ['one of them', () => getCloudProject('a b', 'u', 3), ['GET', '/api/projects/a%20b?userId=u&known=3', undefined]],
  [
    'a deletion',
    () => deleteCloudProject('a', 3, 'u', 'ff'),
    ['DELETE', '/api/projects/a?userId=u&version=3&checksum=ff', undefined],
  ],
  [
    'a search',
    () => searchCommunity('кот & co'),
    ['GET', `/api/community?search=${encodeURIComponent('кот & co')}`, undefined],
  ],
  ['the whole feed', () => loadFeed({}), ['GET', '/api/feed?', undefined]],
  [
    'a part of the feed',
    () => loadFeed({ limit: 0, cursor: 'c', view: '', search: 'a b' }),
    ['GET', '/api/feed?search=a+b&cursor=c&limit=0', undefined],
  ],
  [
    'the packages',
    () => listPackages('addon'),
    ['GET', '/api/packages?kind=addon&view=all&search=&offset=0', undefined],
  ],
  ['a package', () => getPackage('a/b', 0), ['GET', '/api/packages/a%2Fb?age=0', undefined]],
])('%s is asked for as the server expects', async (_, ask, expected) => {
  await ask();
  expect(sent()).toEqual(expected);
});

// Only the first request, the POST for the short list, gets this 404. The GET that follows gets
// the usual empty answer and is the last call.
test('a server that lists only everything is asked for that', async () => {
  request.mockImplementationOnce(async () => Response.json({ error: 'API endpoint not found' }, { status: 404 }));
  await listCloudProjects('u', { a: 3 });
  expect(sent()).toEqual(['GET', '/api/projects?userId=u', undefined]);
});

// The empty account id becomes undefined and no version is given, so not even a question mark is
// added.
test('a path without an account or a version stays bare', () => {
  expect(projectQuery('/api/projects', '')).toBe('/api/projects');
});

test('only who agreed is counted, on every device under one token', async () => {
  await expect(countView('work', 'a')).resolves.toEqual({ counted: false });
  expect(request).not.toHaveBeenCalled();

  setAnalyticsConsent(true);
  await countView('work', 'a');
  const [, path, body] = sent();
  expect([path, body]).toEqual(['/api/community/a/view', { deviceToken: expect.any(String), analyticsConsent: true }]);
  // Any kind but `work` and `kit` goes to `packages`. Comparing with the earlier body shows that
  // both counts carry the same token.
  await countInstall('extension', 'b');
  expect(sent()).toEqual(['POST', '/api/packages/b/install', body]);
  await withdrawAnalytics();
  expect(sent()).toEqual(['POST', '/api/analytics/withdraw', { deviceToken: body.deviceToken }]);
});

test('a withdrawn consent stays withdrawn in this page until a new one is stored', async () => {
  // A fork sends the consent as true or false, so both can be read from its body; a count without
  // consent would send nothing.
  const isGiven = async () => {
    await forkCommunityWork('a', 'copy');
    return sent()[2].analyticsConsent;
  };
  setAnalyticsConsent(true);
  expect(await isGiven()).toBe(true);
  setAnalyticsConsent(false);
  // Overwrites every stored value behind the page's back; the withdrawal has to outlast that.
  storage.stored.forEach((_, key) => void storage.stored.set(key, 'yes'));
  expect(await isGiven()).toBe(false);
  // While the storage is full, the new consent can't be kept and so doesn't count.
  storage.isFull = true;
  setAnalyticsConsent(true);
  expect(await isGiven()).toBe(false);
  storage.isFull = false;
  setAnalyticsConsent(true);
  expect(await isGiven()).toBe(true);
});

test('a withdrawal tells when it went to a server that was left meanwhile', async () => {
  // Not awaited yet, so that the server address changes while the withdrawal is still under way.
  const withdrawn = withdrawAnalytics();
  await setServerAddress('https://new.test');
  await expect(withdrawn).rejects.toThrow('Server changed during deletion');
});
