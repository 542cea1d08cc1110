import { askServer, extraFields } from '#platform';

/** A published plugin, add-on or kit as the lists show it. */
export interface PackagePublication {
  id: string;
  kind: string;
  name: string;
  description: string;
  version: string;
  author: { id: string; displayName: string; username: string | null; avatarUrl: string | null };
  /** Others see only an approved one, and what the author changed in it only when that is approved, too. */
  status?: string;
  correction?: string | null;
  agePolicy?: unknown;
  saved: boolean;
  saves: number;
  /** Telegram names. */
  creators: string[];
}

/** 24 publications of a kind from `offset` on. */
export function listPackages(
  kind: string,
  view: 'all' | 'mine' | 'saved' = 'all',
  search = '',
  offset = 0,
): Promise<{ packages: PackagePublication[]; hasMore: boolean }> {
  return askServer('GET /api/packages', { query: { kind, view, search, offset } });
}

/** A publication with its content, which some authors give only to people from a certain age on. */
export function getPackage(
  id: string,
  age?: number,
): Promise<{ publication: PackagePublication; package: unknown; agePolicy?: unknown }> {
  return askServer('GET /api/packages/:id', { id, query: { age } });
}

/** For whom a published plugin is; with `isOwned` also one's own that others don't see yet. */
export function getPublishedPlugin(
  id: string,
  isOwned = false,
): Promise<{ plugin: { publication?: PackagePublication } }> {
  return askServer('GET /api/plugins/:id', { id, query: { owned: isOwned ? 1 : undefined } });
}

export function publishPackage(
  kind: 'extension' | 'addon',
  content: unknown,
  creators?: string[],
): Promise<{ publication: PackagePublication }> {
  return askServer('POST /api/packages', { body: { kind, package: content, creators } });
}

/** Saves a publication for the user or lets go of it. */
export async function togglePackageSaved(
  id: string,
  saved: boolean,
): Promise<Pick<PackagePublication, 'saved' | 'saves'>> {
  return askServer('POST /api/packages/:id/save', { id, body: await extraFields({ saved }) });
}

export function deletePackage(id: string): Promise<unknown> {
  return askServer('DELETE /api/packages/:id', { id });
}
