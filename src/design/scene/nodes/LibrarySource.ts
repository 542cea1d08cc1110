/** The published asset that a node was taken from. */
export interface LibrarySource {
  readonly identity: { readonly libraryId: string; readonly assetKey: string; readonly revisionId: string };
  readonly sourceNodeId: string | null;
  /** The editor doesn't change such content. */
  readonly readOnly: boolean;
}

/** A library that a document uses. */
export interface EnabledLibrary {
  readonly libraryId: string;
  readonly revisionId: string;
  readonly enabled: boolean;
}
