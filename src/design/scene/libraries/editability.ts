/*
 * Editing is decided by searching from a node for the closest one with a read-only library source.
 * One function reports the outcome as a value, and the other turns a refusal into an error that
 * carries the same two ids.
 */
import type { NodeGraph } from '../document/NodeGraph';

export type Editability =
  | { readonly editable: true }
  | {
      readonly editable: false;
      readonly reason: 'library-definition';
      readonly libraryId: string;
      readonly assetKey: string;
    };

/** What was taken from a library as read-only is changed there, with all that it holds. */
export function getEditability(graph: NodeGraph, nodeId: string): Editability {
  // A node without a library source counts as not read-only, so the search goes on past it. If
  // nothing matches, the identity is undefined and the node is editable.
  const identity = graph.closest(nodeId, ({ librarySource }) => librarySource?.readOnly ?? false)?.librarySource
    ?.identity;
  if (!identity) return { editable: true };
  const { libraryId, assetKey } = identity;
  return { editable: false, reason: 'library-definition', libraryId, assetKey };
}

export function assertEditable(graph: NodeGraph, nodeId: string): void {
  const editability = getEditability(graph, nodeId);
  if (!editability.editable) throw new ReadOnlyLibraryDefinitionError(editability.libraryId, editability.assetKey);
}

/**
 * The ids are kept as fields because the message names only the library, not the asset.
 */
export class ReadOnlyLibraryDefinitionError extends Error {
  override readonly name = 'ReadOnlyLibraryDefinitionError';
  readonly libraryId: string;
  readonly assetKey: string;

  constructor(libraryId: string, assetKey: string) {
    super(`This component belongs to library ${libraryId}. Edit the source library to change it.`);
    this.libraryId = libraryId;
    this.assetKey = assetKey;
  }
}
