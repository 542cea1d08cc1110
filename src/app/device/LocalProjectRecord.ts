import type { AnimationProject } from '#animation/document';

/** A project as this device keeps it, with what the device knows about the server's copy. */
export interface LocalProjectRecord {
  /** The scope, ":" and the project's id. */
  key: string;
  scope: string;
  project: AnimationProject;
  /** The name of this state of the project; absent in old records. */
  state?: string;
  /** The server lacks some of these changes. Old records have no such field and count as dirty, so test for `!== false`. */
  dirty: boolean;
  /** The server's version that this copy was last in step with; absent when the project never reached the server. */
  baseVersion?: number;
  /** The server's checksum of that version, as far as it gave one. */
  baseChecksum?: string | undefined;
  /** The server's checksums of the versions before, as far as they are remembered. All that they held is in this copy. */
  earlierVersions?: string[];
  /** The names of the states that this device held before. The server may have got one of them, and its answer was lost. */
  earlierStates?: string[];
  /** The server went on from another version than the one changed here. */
  conflict?: boolean;
  /** What the conflict is about: the project was deleted there. */
  isGone?: boolean;
  /** It came when a shared project ended, and the user hasn't changed it yet. */
  wasShared?: boolean;
}

/** Where the projects of people without an account are kept. */
export const guestScope = 'guest';

/** The scope of an account on one server. Projects of different scopes never mix. */
export function accountScope(origin: string, userId?: string | null): string {
  return userId ? `account:${encodeURIComponent(origin)}:${userId}` : guestScope;
}

export function projectKey(scope: string, id: string): string {
  return `${scope}:${id}`;
}
