/** A design as the studio hands it around: its .fig file and what lists show of it. */
export interface DesignDocument extends DesignDescription {
  /** The .fig file. */
  bytes: Uint8Array;
}

export interface DesignDescription {
  id: string;
  title: string;
  /** ISO dates in UTC. */
  createdAt: string;
  updatedAt: string;
}

/** What a device knows of its copy of a design. */
export interface DesignState {
  scope: string;
  /** The server lacks some of these changes. */
  dirty: boolean;
  /** The server's version that this copy was last equal to; absent when the design never reached the server. */
  baseVersion?: number | undefined;
  /** The server went on from another version than the one changed here. */
  conflict?: boolean | undefined;
  /** What the conflict is about: the design was deleted there. */
  isGone?: boolean | undefined;
  /** When the states before this one were saved. The server may have got one of them, and its answer was lost. */
  earlierStates?: readonly string[] | undefined;
  /** The file from which the design was imported is kept beside it. */
  hasOriginal?: boolean | undefined;
}

export interface DesignRecord extends DesignState {
  document: DesignDocument;
}

/** One row of a list of designs. */
export interface DesignSummary extends DesignDescription, DesignState {
  byteLength: number;
}

export function designSummaryOf({ id, title, createdAt, updatedAt, bytes }: DesignDocument) {
  return { id, title, createdAt, updatedAt, byteLength: bytes.length };
}

export function sameDesignDocument(a: DesignDocument, b: DesignDocument): boolean {
  return sameDesignSummary(designSummaryOf(a), designSummaryOf(b)) && a.bytes.every((byte, k) => byte === b.bytes[k]);
}

type ListedDesign = ReturnType<typeof designSummaryOf>;

/** Whether two lists show the same state of a design. Every save has a date of its own, down to the millisecond. */
export function sameDesignSummary(a: ListedDesign, b: ListedDesign): boolean {
  return (
    a.id === b.id &&
    a.title === b.title &&
    a.createdAt === b.createdAt &&
    a.updatedAt === b.updatedAt &&
    a.byteLength === b.byteLength
  );
}
