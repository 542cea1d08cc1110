import { askServer, extraFields, hasAnalyticsConsent } from '#platform';
import type { Requests } from '#server';
import type { CommunityWork, FeedWork } from './CommunityWork';
import { asksAboutWork, changesFeed } from './feedRevision';
import type { ServerProject } from './ServerProject';

/** Works that everybody sees and that fit a search; an empty one fits all. */
export function searchCommunity(text = '', cursor?: string | null, giveUp?: AbortSignal): Promise<WorksPart> {
  const query = `search=${encodeURIComponent(text)}${cursor ? `&cursor=${encodeURIComponent(cursor)}` : ''}`;
  return askServer('GET /api/community', { query, giveUp });
}

/** A part of a list of works. The next one begins at the cursor; there is none after the last. */
export interface WorksPart {
  works: CommunityWork[];
  nextCursor?: string | null;
}

/** What the user published and fits a search, also while others don't see it. A server that doesn't know this view answers with the works of all. */
export async function listOwnWorks(
  userId: string,
  search: string,
  cursor?: string | null,
  giveUp?: AbortSignal,
): Promise<WorksPart> {
  const query = { view: 'mine', search, cursor: cursor || undefined } as const;
  const { works, ...rest } = await askServer('GET /api/community', { query, giveUp });
  return { works: works.filter(({ author }) => author.id === userId), ...rest };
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
  return askServer('GET /api/feed', { query: String(query), giveUp: signal });
}

export function getCommunityWork(id: string, signal?: AbortSignal): Promise<{ work: CommunityWork }> {
  return askServer('GET /api/community/:id', { id, giveUp: signal });
}

export function listSavedWorks(cursor?: string | null, giveUp?: AbortSignal): Promise<WorksPart> {
  return askServer('GET /api/saved', { query: { cursor: cursor || undefined }, giveUp });
}

/** Saves a work for the user or lets go of it. Browsers repeat a request whose answer got lost, so it says what is wanted. */
export async function toggleSavedWork(id: string, saved: boolean): Promise<{ saved: boolean }> {
  const body = await extraFields({ saved });
  return asksAboutWork(askServer('POST /api/community/:id/save', { id, body }));
}

/** Makes an own version of a work among the user's cloud projects, one for each `copyId`. */
export async function forkCommunityWork(id: string, copyId: string): Promise<{ project: ServerProject }> {
  const body = { analyticsConsent: hasAnalyticsConsent(), ...(await extraFields({ id: copyId })) };
  return asksAboutWork(askServer('POST /api/community/:id/fork', { id, body }));
}

/** Publishes a project as the cloud has it. */
export function publishCommunityWork(
  projectId: string,
  title: string,
  description: string,
): Promise<{ work: CommunityWork }> {
  return changesFeed(askServer('POST /api/community', { body: { projectId, title, description } }));
}

/** As what the user has already published a project; a new one has no title. */
export function publishedTexts(projectId: string): Promise<{ title: string | null; description?: string }> {
  return askServer('GET /api/community/published/:id', { id: projectId });
}

export function deleteCommunityWork(id: string): Promise<unknown> {
  return changesFeed(askServer('DELETE /api/community/:id', { id }));
}

/** Comes before each publication. */
export function acceptCommunityTerms(): Promise<unknown> {
  return askServer('POST /api/community/terms', { body: { version: '2026-10-12' } });
}

export function reportContent(
  kind: ContentReport['kind'],
  id: string,
  reason: ContentReport['reason'],
): Promise<unknown> {
  return changesFeed(askServer('POST /api/content-reports', { body: { kind, id, reason } }));
}

export type ContentReport = Requests['POST /api/content-reports']['body'];

/** Hides everything by an author from this user. */
export function blockAuthor(authorId: string): Promise<unknown> {
  return changesFeed(askServer('POST /api/blocked-authors', { body: { authorId } }));
}

export type BlockedAuthor = Pick<CommunityWork['author'], 'id' | 'displayName' | 'username'>;

export function listBlockedAuthors(): Promise<{ authors: BlockedAuthor[] }> {
  return askServer('GET /api/blocked-authors');
}

export function unblockAuthor(id: string): Promise<unknown> {
  return changesFeed(askServer('DELETE /api/blocked-authors/:id', { id }));
}
