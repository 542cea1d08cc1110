import { type EditsElsewhere, editsBetween } from '#design/scene';
import type { KnownIds } from '../assembly/addNode';
import type { DesignEdits } from '../joining/designEditsSince';
import { figEditsOnTop, figWithEdits, type JoinedFile } from '../joining/figEditsOnTop';
import { checkVectors } from './checkVectors';
import { buffersOf, type GraphParcel, packGraph } from './graphParcels';
import { readDesign } from './readDesign';
import { repairDesign } from './repairDesign';

/** A newer version of a design gets the edits of an older one on top. */
export interface JoinRequest {
  readonly base: Uint8Array;
  readonly edited: Uint8Array;
  readonly newer: Uint8Array;
}

/** A file gets what was done to its design since. */
export interface EditRequest {
  readonly file: Uint8Array;
  readonly edits: DesignEdits;
}

export interface ImportRequest {
  readonly bytes: Uint8Array;
  /** Only tells whether the file opens. */
  readonly validateOnly: boolean;
  /** Whether the studio has it already. Its owner may have drawn what would be too much of another's file, and gets that back. */
  readonly isKept: boolean;
  readonly open?: OpenDesign | undefined;
}

/** A design of which an older version is open. */
export interface OpenDesign {
  /** As it was last saved there. */
  readonly file: Uint8Array;
  readonly knownIds: KnownIds;
}

/** A design comes in parcels, each when the page asks for the next one, and then what else is known of it, or why it can't be opened. */
export type ImportReply =
  | { readonly parcel: GraphParcel }
  | { readonly joined: JoinedFile }
  | { readonly warnings: readonly string[]; readonly edits?: EditsElsewhere | undefined }
  | { readonly error: string };

let replies: ImportReply[] = [];

addEventListener('message', ({ data }: MessageEvent<ImportRequest | JoinRequest | EditRequest | 'next'>) => {
  if (data !== 'next') replies = 'bytes' in data ? answer(data) : join(data);
  const reply = replies.shift();
  if (reply) postMessage(reply, { transfer: 'parcel' in reply ? buffersOf(reply.parcel) : [] });
});

function join(request: JoinRequest | EditRequest): ImportReply[] {
  try {
    const joined =
      'file' in request
        ? { bytes: figWithEdits(request.file, request.edits), frames: [] }
        : figEditsOnTop(request.base, request.edited, request.newer);
    readDesign(joined.bytes);
    return [{ joined }];
  } catch (failure) {
    return [{ error: String(failure) }];
  }
}

function answer({ bytes, validateOnly, isKept, open }: ImportRequest): ImportReply[] {
  try {
    const { graph, warnings } = readDesign(bytes, open?.knownIds);
    if (!isKept) checkVectors(graph);
    const edits = open && editsBetween(readDesign(open.file, open.knownIds).graph, graph);
    if (!validateOnly) repairDesign(graph);
    const parcels = validateOnly ? [] : packGraph(graph);
    return [...parcels.map((parcel) => ({ parcel })), { warnings, edits }];
  } catch (failure) {
    return [{ error: failure instanceof Error ? failure.message : '' }];
  }
}
