import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createTestHostShell, type TestHostShell } from '../host/testing/createTestHostShell';
import { createTestStorage } from './testing/createTestStorage';

vi.mock('../deployment', () => ({
  deployment: {
    serverOrigin: '',
    defaultServerOrigin: 'https://studio.test',
    retiredServerOrigins: ['https://old.test'],
  },
}));

const key = 'vux-server-url';

let shell: TestHostShell | undefined;

beforeEach(() => vi.resetModules());

afterEach(() => {
  shell?.remove();
  shell = undefined;
  vi.unstubAllGlobals();
});

/** The module as a page loads it that has stored this. */
async function load(stored = '') {
  const storage = createTestStorage(stored ? { [key]: stored } : {});
  vi.stubGlobal('localStorage', storage);
  return { ...(await import('./serverOrigin')), storage };
}

test.each([
  ['https://mine.test/', 'https://mine.test/', 'https://mine.test/'],
  ['https://old.test', 'https://studio.test', 'https://studio.test'],
  ['https://old.test/', 'https://studio.test', 'https://studio.test'],
  ['', '', undefined],
])('a browser that stored "%s" begins with "%s"', async (stored, origin, storedThen) => {
  const { serverOrigin, storage } = await load(stored);
  expect(serverOrigin()).toBe(origin);
  expect(storage.stored.get(key)).toBe(storedThen);
});

test('a host shell begins with the deployment’s server', async () => {
  shell = createTestHostShell();
  expect((await load()).serverOrigin()).toBe('https://studio.test');
});

test('retired addresses were those of the deployment’s server, and of none that a user has typed', async () => {
  const { earlierOrigins } = await load();
  expect(earlierOrigins('https://studio.test')).toEqual(['https://old.test']);
  expect(earlierOrigins('https://mine.test')).toEqual([]);
});

test('another server is told to the shell first, and a refusal changes nothing', async () => {
  shell = createTestHostShell({ replies: { configureBackend: () => ({ ok: false, error: 'Занято' }) } });
  const { serverOrigin, setServerAddress, serverConnection, beforeServerChange, storage } = await load();
  serverConnection().csrfToken = 'token';
  const leave = vi.fn(() => expect(serverOrigin()).toBe('https://studio.test'));
  beforeServerChange(leave);

  await expect(setServerAddress('https://new.test')).rejects.toThrow('Занято');
  expect([serverConnection(), leave.mock.calls.length]).toEqual([
    { origin: 'https://studio.test', csrfToken: 'token' },
    0,
  ]);

  shell.replies = {};
  await setServerAddress('https://new.test/');
  expect(serverConnection()).toEqual({ origin: 'https://new.test', csrfToken: '' });
  expect(leave).toHaveBeenCalledOnce();
  expect(storage.stored.get(key)).toBe('https://new.test');
});
