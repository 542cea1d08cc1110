/** A ruler guide of a page. */
export interface Guide {
  readonly id: string;
  readonly axis: 'x' | 'y';
  readonly position: number;
  /** The guide's identifier in the design file. */
  readonly figGuid?: { readonly sessionID: number; readonly localID: number };
}
