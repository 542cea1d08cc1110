import { mediaHashOf } from '#collaboration/document';
import { readFigPictures } from '#design/formats';
import { maxCloudDesignBytes } from '#design/host';
import { Refusal } from '../answers/Refusal';
import { knownPictures } from '../sync/knownPictures';

/** The file of a design from its parts, of which texts name pictures of the earlier file; or the hashes of those that this doesn't have. */
export function joinDesign(parts: readonly (string | Buffer)[], earlier: Buffer): Buffer | { lacking: string[] } {
  const pictures = knownPictures(readFigPictures(earlier));
  const lacking: string[] = [];
  const pieces: Uint8Array[] = [];
  let size = 0;
  for (const part of parts) {
    const hash = typeof part === 'string' ? (mediaHashOf(part) ?? '') : '';
    const piece = typeof part === 'string' ? pictures.get(hash) : part;
    if (!piece) lacking.push(hash);
    else pieces.push(piece);
    // The same picture may be named thousands of times.
    size += piece?.length ?? 0;
    if (size > maxCloudDesignBytes) throw tooLarge();
  }
  return lacking.length ? { lacking } : Buffer.concat(pieces);
}

export const tooLarge = () => new Refusal(400, 'Для облака нужен файл до 6 МиБ.');
