import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stubServer } from '#extensions/community/testing';
import { ageGateTexts } from '../age/ageGateTexts';
import { builtInPlugins } from '../library/builtInPlugins';
import type { PluginManifest } from '../PluginManifest';
import { forgetProvenance, readProvenanceRecords, recordProvenance } from './ProvenanceRecord';
import { packageDigest } from './packageDigest';
import { agePolicyOf, verifyProvenance } from './verifyProvenance';

const published: PluginManifest = {
  format: 'frestovane-plugin',
  apiVersion: 1,
  id: 'lines',
  name: 'Lines',
  description: 'Lines',
  author: 'Anna',
  version: '1',
  commands: [{ id: 'draw', name: 'Draw' }],
  code: 'vux.onCommand(() => {})',
};
/**
 * Differs from `published` in its id alone. Its digest still matches, since `verifyProvenance`
 * puts the recorded `sourceId` ('lines') back before it hashes.
 */
const installed = { ...published, id: 'community-p' };
const creators = ['anna'];

beforeEach(() => {
  const stored = new Map<string, string>();
  vi.stubGlobal('location', { origin: 'https://studio.test' });
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});
afterEach(() => vi.unstubAllGlobals());

/**
 * The digest has to be that of the manifest given here, or `recordProvenance` refuses the policy.
 * Only an age of 18 leaves it unclassified.
 */
async function policyOf(manifest: PluginManifest, minimumAge: 4 | 9 | 18 = 9) {
  return { minimumAge, classified: minimumAge < 18, sha256: await packageDigest(manifest, creators) };
}

/**
 * Throws when it is called, not when it is made, so it can stand as a route's handler.
 */
const refusal = (status: number, code?: string) => () => {
  throw Object.assign(new Error('Нет'), { status, code });
};

test('an installed plugin runs under the age that its server states now', async () => {
  await recordProvenance('community-p', 'p', published, creators, await policyOf(published));
  const newPolicy = await policyOf(published, 4);
  stubServer({ 'GET /api/plugins/p': () => ({ plugin: newPolicy }) });
  // This reads only the stored record, so it still says 9 while the server already says 4.
  expect(agePolicyOf(installed).minimumAge).toBe(9);
  expect(await verifyProvenance(installed)).toEqual(newPolicy);

  // The plain request ends with 404, so `getPluginAgePolicy` asks a second time as the owner.
  const own = stubServer({
    'GET /api/plugins/p': (_, query) => (query.has('owned') ? { plugin: newPolicy } : refusal(404)()),
  });
  expect(await verifyProvenance(installed)).toEqual(newPolicy);
  expect(own.requests).toEqual(['GET /api/plugins/p', 'GET /api/plugins/p?owned=1']);
});

test.each<[string, () => Promise<unknown>, string]>([
  [
    'that was changed on the device',
    () => verifyProvenance({ ...installed, code: 'vux.onCommand(alert)' }),
    ageGateTexts.changed,
  ],
  [
    'whose author published another one',
    async () => {
      const plugin = await policyOf({ ...published, code: 'vux.onCommand(alert)' });
      stubServer({ 'GET /api/plugins/p': () => ({ plugin }) });
      return verifyProvenance(installed);
    },
    ageGateTexts.changed,
  ],
  [
    'that was withdrawn',
    () => {
      stubServer({ 'GET /api/plugins/p': refusal(404) });
      return verifyProvenance(installed);
    },
    ageGateTexts.withdrawn,
  ],
  [
    'whose server fails',
    () => {
      stubServer({ 'GET /api/plugins/p': refusal(500) });
      return verifyProvenance(installed);
    },
    'Нет',
  ],
  [
    'whose server can’t be asked, as a proxy answers',
    () => {
      stubServer({ 'GET /api/plugins/p': refusal(404, 'foreign-answer') });
      return verifyProvenance(installed);
    },
    'Нет',
  ],
  [
    'of another server',
    () => {
      vi.stubGlobal('location', { origin: 'https://other.test' });
      return verifyProvenance(installed);
    },
    ageGateTexts.server,
  ],
])('a plugin %s doesn’t run', async (_, verify, message) => {
  // The rows are functions because their changes have to come after this record. Those with
  // changed code or another origin fail before any request, so they stub no server.
  await recordProvenance('community-p', 'p', published, creators, await policyOf(published));
  await expect(verify()).rejects.toThrow(message);
});

test('a plugin without a record counts as 18+, a built-in one as 4+, whatever its id is', async () => {
  // On a plain object this id would find an inherited member; the map of records finds nothing.
  expect(await verifyProvenance({ ...published, id: 'constructor' })).toMatchObject({
    minimumAge: 18,
    classified: false,
  });
  expect(await verifyProvenance(builtInPlugins[0])).toMatchObject({ minimumAge: 4, classified: true });
  // Built-in plugins are compared as a whole, so a known id with other code doesn't count.
  expect(agePolicyOf({ ...builtInPlugins[0], code: published.code }).minimumAge).toBe(18);
});

test('a record is written only for what the server speaks of; the oldest of 64 gives way, and can come back', async () => {
  const policy = await policyOf(published);
  await expect(recordProvenance('a', 'p', { ...published, version: '2' }, creators, policy)).rejects.toThrow(
    ageGateTexts.changed,
  );
  expect(readProvenanceRecords().size).toBe(0);
  for (let k = 0; k < 64; k++) await recordProvenance(`id-${k}`, 'p', published, creators, policy);
  const putBack = await recordProvenance('id-64', 'p', published, creators, policy);
  // `slice(1 - 64)` keeps the last 63 of the others, id-1 to id-63, and id-64 follows them.
  expect([...readProvenanceRecords().keys()].slice(0, 2)).toEqual(['id-1', 'id-2']);
  expect(readProvenanceRecords().size).toBe(64);
  // Writes back the records read before id-64 came, so id-0 is there again and can be forgotten
  // below.
  putBack();
  expect([...readProvenanceRecords().keys()].at(-1)).toBe('id-63');
  forgetProvenance('id-0');
  expect(readProvenanceRecords().size).toBe(63);
});
