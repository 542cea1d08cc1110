import { deviceToken, fetchApi, hasAnalyticsConsent } from '#platform';

/** Counts that somebody looked at a publication, if this user agreed to be counted. */
export function countView(kind: string, id: string): Promise<unknown> {
  return count(kind, id, 'view');
}

/** Counts that somebody took a publication into use, if this user agreed to be counted. */
export function countInstall(kind: string, id: string): Promise<unknown> {
  return count(kind, id, 'install');
}

export function counterPath(kind: string, id: string, action: 'view' | 'install'): string {
  const folder = kind === 'work' ? 'community' : kind === 'kit' ? 'kits' : 'packages';
  return `/api/${folder}/${encodeURIComponent(id)}/${action}`;
}

/** What goes with each count: the token under which the server counts this device once. */
export function counterBody(): string {
  return JSON.stringify({ deviceToken: deviceToken(), analyticsConsent: true });
}

async function count(kind: string, id: string, action: 'view' | 'install'): Promise<unknown> {
  if (!hasAnalyticsConsent()) return { counted: false };
  return fetchApi(counterPath(kind, id, action), { method: 'POST', body: counterBody() });
}
