import type { Point } from '../geometry/Point';
import type { AffineTransform } from '../paints/Paint';

/** Where a node came from, and what of it was changed since. What the studio doesn't model is kept here for the way back into the file. */
export interface SourceMetadata {
  readonly format: 'fig' | null;
  /** The node's identifier in that file. */
  readonly id: string | null;
  /** Sorts it among its siblings there. */
  readonly orderKey: string | null;
  /** Fields written since, the first one first. */
  readonly editedFields: readonly string[];
  readonly fig: FigSource;
}

/** Parts of the file's record as they were read. */
export interface FigSource {
  readonly rawSize: Point | null;
  readonly rawTransform: AffineTransform | null;
  readonly rawNodeFields: Readonly<Record<string, unknown>>;
  readonly layout: Readonly<Record<string, unknown>> | null;
  readonly symbolOverrides: readonly unknown[];
  readonly derivedSymbolData: readonly unknown[];
  readonly derivedSymbolDataLayoutVersion: number | null;
  readonly uniformScaleFactor: number | null;
}

export function createSourceMetadata(): SourceMetadata {
  return {
    format: null,
    id: null,
    orderKey: null,
    editedFields: [],
    fig: {
      rawSize: null,
      rawTransform: null,
      rawNodeFields: {},
      layout: null,
      symbolOverrides: [],
      derivedSymbolData: [],
      derivedSymbolDataLayoutVersion: null,
      uniformScaleFactor: null,
    },
  };
}
