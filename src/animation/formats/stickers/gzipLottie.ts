import { gzipSync, strToU8 } from 'fflate';
import { compactLottie } from './compactLottie';

/** A Lottie document as the bytes of a sticker file. */
export function gzipLottie(document: unknown, optimise = true): Uint8Array<ArrayBuffer> {
  return gzipText(JSON.stringify(optimise ? compactLottie(document) : document), optimise);
}

/** The same from the document's text. */
export function gzipText(text: string, optimise: boolean): Uint8Array<ArrayBuffer> {
  return gzipSync(strToU8(text), { level: optimise ? 9 : 6, mtime: 0 });
}
