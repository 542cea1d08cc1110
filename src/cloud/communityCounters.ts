import { askServer, deviceToken, hasAnalyticsConsent } from '#platform';

/** Counts that somebody looked at a publication, if this user agreed to be counted. */
export function countView(kind: string, id: string): Promise<unknown> {
  return count(kind, id, 'view');
}

/** Counts that somebody took a publication into use, if this user agreed to be counted. */
export function countInstall(kind: string, id: string): Promise<unknown> {
  return count(kind, id, 'install');
}

export function counterPath(kind: string, id: string, action: 'view' | 'install'): string {
  return `/api/${folderOf(kind)}/${encodeURIComponent(id)}/${action}`;
}

/** What goes with each count: the token under which the server counts this device once. */
export function counterBody(): string {
  return JSON.stringify(counted());
}

function folderOf(kind: string) {
  return kind === 'work' ? 'community' : kind === 'kit' ? 'kits' : 'packages';
}

function counted() {
  return { deviceToken: deviceToken(), analyticsConsent: true } as const;
}

async function count(kind: string, id: string, action: 'view' | 'install'): Promise<unknown> {
  if (!hasAnalyticsConsent()) return { counted: false };
  return askServer(`POST /api/${folderOf(kind)}/:id/${action}`, { id, body: counted() });
}
