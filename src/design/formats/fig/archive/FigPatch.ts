import type { FigGuid } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

/** What has changed in a file since it was opened. All else stays there as it is, also on pages that nobody has looked at. */
export interface FigPatch {
  /** New ones, and those that replace the file's. */
  readonly records: readonly Fig.NodeChange[];
  readonly fields: readonly FigFieldPatch[];
  /** New blobs, whose numbers follow those of the file's own. */
  readonly blobs: readonly Uint8Array[];
  readonly removed: readonly FigGuid[];
  /** Whether the file's variables are exactly those that the patch names. */
  readonly replaceVariables: boolean;
}

/** Changes to a record that the file has. */
export interface FigFieldPatch extends FieldChanges {
  readonly guid: FigGuid;
  readonly symbolOverrides?: FigListPatch;
  readonly derivedSymbolData?: FigListPatch;
}

export interface FieldChanges {
  readonly set: Fig.NodeChange;
  readonly unset: readonly string[];
}

/** Changes to what an instance says about the layers in it, each named by the way to it. */
export interface FigListPatch {
  readonly entries: readonly (FieldChanges & { readonly path: readonly FigGuid[] })[];
  readonly removed: readonly (readonly FigGuid[])[];
}
