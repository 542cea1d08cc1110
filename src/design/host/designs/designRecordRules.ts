import { type DesignDocument, type DesignRecord, type DesignState, sameDesignDocument } from './DesignDocument';

/** The record after the user saved a design. A save that changes nothing leaves it in step with the server. */
export function localDesignRecord(document: DesignDocument, scope: string, stored?: DesignRecord): DesignRecord {
  if (!stored) return { document, scope, dirty: true };
  if (sameDesignDocument(stored.document, document)) return { ...stored, document, scope };
  return { ...stored, document, scope, dirty: true, earlierStates: earlierStatesOf(stored) };
}

function earlierStatesOf({ earlierStates = [], document }: DesignRecord): string[] {
  return [...earlierStates, document.updatedAt].slice(-mostEarlierStates);
}

/** Hours of work without an answer from the server. */
const mostEarlierStates = 1000;

/** The record after the server's copy came, which never replaces changes made here nor a newer version. */
export function remoteDesignRecord(
  document: DesignDocument,
  scope: string,
  version: number,
  stored?: DesignRecord,
): DesignRecord {
  if (stored?.baseVersion !== undefined && stored.baseVersion > version) return stored;
  // When both are the same, the server has an upload from here whose answer got lost.
  if (stored?.dirty && !sameDesignDocument(stored.document, document)) {
    // It may also have an earlier one; then only the edits since are missing there.
    if (stored.earlierStates?.includes(document.updatedAt)) return { ...stored, baseVersion: version, conflict: false };
    return { ...stored, conflict: stored.baseVersion !== version, isGone: false };
  }
  const inStep = { ...stored, document, scope, dirty: false, baseVersion: version, conflict: false };
  const isReplaced = stored && !sameDesignDocument(stored.document, document);
  return isReplaced ? { ...inStep, earlierStates: earlierStatesOf(stored) } : inStep;
}

/** Whether changes made here may go on from a state of the design: old records and very long work don't tell. */
export function mayComeFrom({ earlierStates }: Pick<DesignState, 'earlierStates'>, updatedAt: string): boolean {
  return !earlierStates || earlierStates.length >= mostEarlierStates || earlierStates.includes(updatedAt);
}

/** The record after the server confirmed `document` as `version`. Edits made during the upload still wait for theirs. */
export function acknowledgedDesignRecord(
  stored: DesignRecord | undefined,
  document: DesignDocument,
  version: number,
): DesignRecord | undefined {
  if (!stored || (stored.baseVersion ?? 0) >= version) return stored;
  const dirty = !sameDesignDocument(stored.document, document);
  return { ...stored, baseVersion: version, dirty, conflict: false };
}
