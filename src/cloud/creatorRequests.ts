/*
 * Asks the server about creators and their figures. Each function hands on the promise of
 * `askServer`, so a failed request rejects at the caller, and only `getCreator` takes the id of
 * whom it asks about.
 */
import { type AccountUser, askServer, type CreatorProfile } from '#platform';

/** How the signed-in user presents themselves. */
export function getProfile(): Promise<{ profile: CreatorProfile }> {
  return askServer('GET /api/profile');
}

export function updateProfile(profile: CreatorProfile): Promise<{ user: AccountUser; profile: CreatorProfile }> {
  return askServer('PUT /api/profile', { body: profile });
}

/** A creator as everybody sees them. */
export function getCreator(id: string): Promise<{ user: AccountUser }> {
  return askServer('GET /api/creators/:id', { id });
}

/**
 * `totals` also counts the publications, for which a single item has no number.
 */
export interface CreatorAnalytics {
  totals: Record<'views' | 'installs' | 'saves' | 'publications', number>;
  items: { id: string; kind: string; title: string; status: string; views: number; installs: number; saves: number }[];
  measurementStartedAt: string;
}

/** How the signed-in user's publications do. */
export function getCreatorAnalytics(): Promise<CreatorAnalytics> {
  return askServer('GET /api/creator/analytics');
}
