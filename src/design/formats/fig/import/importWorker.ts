import { buffersOf, type GraphParcel, packGraph } from './graphParcels';
import { readDesign } from './readDesign';

export interface ImportRequest {
  readonly bytes: Uint8Array;
  /** Only tells whether the file opens. */
  readonly validateOnly: boolean;
}

/** A design comes in several parcels, and then the warnings, or why it can't be opened. */
export type ImportReply =
  { readonly parcel: GraphParcel } | { readonly warnings: readonly string[] } | { readonly error: string };

addEventListener('message', ({ data }: MessageEvent<ImportRequest>) => {
  const reply = (reply: ImportReply, transfer: Transferable[] = []) => postMessage(reply, { transfer });
  try {
    const { graph, warnings } = readDesign(data.bytes);
    if (!data.validateOnly) for (const parcel of packGraph(graph)) reply({ parcel }, buffersOf(parcel));
    reply({ warnings });
  } catch (failure) {
    reply({ error: failure instanceof Error ? failure.message : '' });
  }
});
