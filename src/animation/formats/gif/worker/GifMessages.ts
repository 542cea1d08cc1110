/** What the page asks of the worker that writes a GIF, one request after the answer to the other. */
export type GifWorkerRequest =
  | { type: 'ping' }
  | {
      type: 'frame';
      /** Opaque RGBA, row by row. */
      pixels: ArrayBuffer;
      width: number;
      height: number;
      /** Milliseconds. */
      delay: number;
      /** The largest size that the file may have after this frame. */
      maxBytes: number;
    }
  | { type: 'finish' };

/** Each request gets one: a frame the file's size so far, a finished file its bytes, a failed one the reason. */
export type GifWorkerReply = { ready: true } | { size: number } | { buffer: ArrayBuffer } | { error: string };
