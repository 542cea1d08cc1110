/** What projects and designs alike remember about the server's copy. */
interface SyncedRecord {
  dirty?: boolean | undefined;
  conflict?: boolean | undefined;
  baseVersion?: number | undefined;
  /** What the conflict is about: the server has no version at all. */
  isGone?: boolean | undefined;
  /** The file from which a design was imported is kept beside it. */
  hasOriginal?: boolean | undefined;
}

/**
 * The record after the server stopped listing what it holds. One that has something only the device knows stays, as a conflict;
 * null means that it may go. What never reached the server isn't missed there.
 */
export function goneFromServerRecord<Stored extends SyncedRecord>(stored: Stored): Stored | null {
  if (stored.baseVersion === undefined) return stored;
  const isOnlyHere = stored.dirty !== false || stored.hasOriginal || stored.conflict;
  return isOnlyHere ? { ...stored, dirty: true, conflict: true, isGone: true } : null;
}
