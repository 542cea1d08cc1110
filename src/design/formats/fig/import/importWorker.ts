import { buffersOf, type GraphParcel, packGraph } from './graphParcels';
import { readDesign } from './readDesign';
import { repairDesign } from './repairDesign';

export interface ImportRequest {
  readonly bytes: Uint8Array;
  /** Only tells whether the file opens. */
  readonly validateOnly: boolean;
}

/** A design comes in parcels, each when the page asks for the next one, and then the warnings, or why it can't be opened. */
export type ImportReply =
  { readonly parcel: GraphParcel } | { readonly warnings: readonly string[] } | { readonly error: string };

let replies: ImportReply[] = [];

addEventListener('message', ({ data }: MessageEvent<ImportRequest | 'next'>) => {
  if (data !== 'next') replies = answer(data);
  const reply = replies.shift();
  if (reply) postMessage(reply, { transfer: 'parcel' in reply ? buffersOf(reply.parcel) : [] });
});

function answer({ bytes, validateOnly }: ImportRequest): ImportReply[] {
  try {
    const { graph, warnings } = readDesign(bytes);
    if (!validateOnly) repairDesign(graph);
    const parcels = validateOnly ? [] : packGraph(graph);
    return [...parcels.map((parcel) => ({ parcel })), { warnings }];
  } catch (failure) {
    return [{ error: failure instanceof Error ? failure.message : '' }];
  }
}
