/** Up to which of the server's revisions a device has everything. */
export interface KnownRevision {
  is(revision: unknown): boolean;
  /** Everything up to `revision` was compared. */
  set(revision: unknown): void;
  /** The device itself led the server from one revision to the next. A server that doesn't tell them is compared with again. */
  changedHere(change: { earlierRevision?: unknown; revision?: unknown }): void;
}

export function createKnownRevision(): KnownRevision {
  let known: unknown;
  // The answers to several uploads come in any order, and may come before the comparison ends that they follow.
  const ownChanges = new Map<unknown, unknown>();

  function goOn(): void {
    while (ownChanges.has(known)) {
      const next = ownChanges.get(known);
      ownChanges.delete(known);
      known = next;
    }
  }

  return {
    is(revision) {
      if (known !== revision) ownChanges.clear();
      return known === revision;
    },
    set(revision) {
      known = revision;
      goOn();
    },
    changedHere({ earlierRevision, revision }) {
      if (!earlierRevision || !revision) return;
      ownChanges.set(earlierRevision, revision);
      goOn();
    },
  };
}
