import type { TestHostReply } from './createTestHostShell';

/** Replies by which the stand-in for a host shell asks a real server. Like a shell, it keeps the session's cookies and token itself. */
export function serverReplies(ask: typeof fetch): Record<'configureBackend' | 'apiRequest', TestHostReply> {
  let server = '';
  let csrfToken = '';
  return {
    configureBackend(origin) {
      server = String(origin);
      return {};
    },
    async apiRequest(_id, path, method, body) {
      try {
        const headers = { 'X-CSRF-Token': csrfToken, ...(body ? { 'Content-Type': 'application/json' } : {}) };
        const request = { method: String(method), headers, ...(body ? { body: String(body) } : {}) };
        const response = await ask(`${server}${path}`, { ...request, credentials: 'include' });
        const data = response.status === 204 ? undefined : await response.json();
        if (path === '/api/session') csrfToken = data.csrfToken;
        return { status: response.status, data };
      } catch (failure) {
        return { ok: false, transportError: true, error: String(failure) };
      }
    },
  };
}
