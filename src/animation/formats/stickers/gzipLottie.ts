import { gzipSync, strToU8 } from 'fflate';
import { compactLottie } from './compactLottie';

/** What packs bytes as a gzip file. */
export type Gzip = (bytes: Uint8Array, options: { level: 6 | 9; mtime: 0 }) => Uint8Array<ArrayBuffer>;

/** A Lottie document as the bytes of a sticker file. */
export function gzipLottie(document: unknown, optimise = true, gzip?: Gzip): Uint8Array<ArrayBuffer> {
  return gzipText(JSON.stringify(optimise ? compactLottie(document) : document), optimise, gzip);
}

/** The same from the document's text. */
export function gzipText(text: string, optimise: boolean, gzip: Gzip = gzipSync): Uint8Array<ArrayBuffer> {
  return gzip(strToU8(text), { level: optimise ? 9 : 6, mtime: 0 });
}
