/*
 * Checks what the server tells browsers about pages from other sites: who may read its answers,
 * whether the session cookie goes along, and who may put its pages in a frame. Each test opens a
 * server with the origins it needs and looks at the headers that injected requests get back.
 */
import { resolve } from 'node:path';
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

const studio = 'https://studio.example';

test.each([
  ['the origin in the setting', studio, studio],
  ['another origin', 'https://evil.test', undefined],
  ['an origin that begins alike', `${studio}.evil.test`, undefined],
])('%s is answered accordingly, a failure too', async (_, origin, allowed) => {
  const { server } = await openTestServer({ origins: [studio] });
  for (const url of ['/api/session', '/api/projects', '/api/unknown']) {
    const { headers } = await server.inject({ url, headers: { origin } });
    expect(headers['access-control-allow-origin']).toBe(allowed);
    // For an origin that isn't allowed, `allowed && 'true'` is undefined: the header has to be
    // absent, not `false`.
    expect(headers['access-control-allow-credentials']).toBe(allowed && 'true');
    // Expected for refused origins too, as a cache could otherwise give one origin the answer made
    // for another.
    expect(headers.vary).toBe('Origin');
  }
  const preflight = await server.inject({ method: 'OPTIONS', url: '/api/projects/a', headers: { origin } });
  expect(preflight.headers['access-control-allow-origin']).toBe(allowed);
  for (const header of ['X-CSRF-Token', 'Content-Encoding'])
    expect(preflight.headers['access-control-allow-headers']).toContain(header);
});

test('behind HTTPS the session also serves pages of another site', async () => {
  const { server } = await openTestServer({ origins: [studio] });
  // The injected request is plain HTTP, and this header makes it count as HTTPS. Browsers accept
  // `SameSite=None` only together with `Secure`.
  const headers = { 'X-Forwarded-Proto': 'https' };
  const answer = await server.inject({ method: 'POST', url: '/test/sign-in', payload: { name: 'Анна' }, headers });
  expect(answer.headers['set-cookie']).toMatch(/; HttpOnly; Secure; SameSite=None$/);
});

test.each([
  ['only the studio itself', [], "frame-ancestors 'self'"],
  ['also the origins in the setting', [studio], `frame-ancestors 'self' ${studio}`],
])('%s may frame the studio, and nobody the sign-in', async (_, origins, policy) => {
  const { server } = await openTestServer({ origins, pageFolder: resolve('public') });
  // Split into whole directives, so that `toContain` compares them exactly: `frame-ancestors
  // 'self'` doesn't match where an origin follows it.
  const policyOf = async (url: string) =>
    String((await server.inject({ url })).headers['content-security-policy']).split('; ');
  expect(await policyOf('/icon.svg')).toContain(policy);
  expect(await policyOf('/auth/email')).toContain("frame-ancestors 'none'");
});
