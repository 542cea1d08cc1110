/*
 * The environment is set before the dynamic import, because the settings are read and checked
 * while their module loads.
 */
import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllEnvs());

test('what signs anybody in without a password is refused where others can reach the studio', async () => {
  vi.stubEnv('FRESTOVANE_TEST_SWITCHES', '1');
  vi.stubEnv('FRESTOVANE_HOST', '0.0.0.0');
  await expect(import('./settings')).rejects.toThrow('this machine only');
});
