import { hasAnalyticsConsent } from './analyticsConsent';
import { askServer } from './askServer';
import type { CommunityWork, FeedWork } from './CommunityWork';
import type { ServerProject } from './ServerProject';

/** Published works that fit a search; an empty one fits all. */
export function searchCommunity(text = ''): Promise<{ works: CommunityWork[] }> {
  return askServer('GET', `/api/community?search=${encodeURIComponent(text)}`);
}

export interface FeedRequest {
  search?: string;
  view?: string;
  /** Where the last part of the feed ended. */
  cursor?: string | null;
  limit?: number;
}

/** One part of the feed. Its works come without their projects. */
export function loadFeed(
  { search, view, cursor, limit }: FeedRequest,
  signal?: AbortSignal,
): Promise<{ items: FeedWork[]; nextCursor: string | null }> {
  const query = new URLSearchParams();
  for (const [name, text] of Object.entries({ search, view, cursor })) if (text) query.set(name, text);
  if (limit !== undefined) query.set('limit', String(limit));
  return askServer('GET', `/api/feed?${query}`, undefined, { signal: signal ?? null });
}

export function getCommunityWork(id: string, signal?: AbortSignal): Promise<{ work: CommunityWork }> {
  return askServer('GET', workPath(id), undefined, { signal: signal ?? null });
}

export function listSavedWorks(): Promise<{ works: CommunityWork[] }> {
  return askServer('GET', '/api/saved');
}

/** Saves a work for the user or lets go of it, and tells which. */
export function toggleSavedWork(id: string): Promise<{ saved: boolean }> {
  return askServer('POST', `${workPath(id)}/save`, {});
}

/** Makes an own version of a work among the user's cloud projects. */
export function forkCommunityWork(id: string): Promise<{ project: ServerProject }> {
  return askServer('POST', `${workPath(id)}/fork`, { analyticsConsent: hasAnalyticsConsent() });
}

/** Publishes a project as the cloud has it. */
export function publishCommunityWork(
  projectId: string,
  title: string,
  description: string,
): Promise<{ work: CommunityWork }> {
  return askServer('POST', '/api/community', { projectId, title, description });
}

export function deleteCommunityWork(id: string): Promise<unknown> {
  return askServer('DELETE', workPath(id));
}

/** Comes before each publication. */
export function acceptCommunityTerms(): Promise<unknown> {
  return askServer('POST', '/api/community/terms', { version: '2026-10-12' });
}

export function reportContent(kind: string, id: string, reason: string): Promise<unknown> {
  return askServer('POST', '/api/content-reports', { kind, id, reason });
}

/** Hides everything by an author from this user. */
export function blockAuthor(authorId: string): Promise<unknown> {
  return askServer('POST', '/api/blocked-authors', { authorId });
}

export type BlockedAuthor = Pick<CommunityWork['author'], 'id' | 'displayName' | 'username'>;

export function listBlockedAuthors(): Promise<{ authors: BlockedAuthor[] }> {
  return askServer('GET', '/api/blocked-authors');
}

export function unblockAuthor(id: string): Promise<unknown> {
  return askServer('DELETE', `/api/blocked-authors/${encodeURIComponent(id)}`);
}

function workPath(id: string): string {
  return `/api/community/${encodeURIComponent(id)}`;
}
