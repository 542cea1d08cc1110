import { bytesToBase64 } from '#basics';
import { mediaReference } from '#collaboration/document';
import { readFigPictures } from '#design/formats';
import { sha256HexBeside } from '#platform';

/** A design's file in parts: references to its pictures, but for those that are `lacking`, and what lies between them as Base64. */
export async function splitDesign(file: Uint8Array, lacking: readonly string[]): Promise<string[]> {
  const parts: string[] = [];
  let end = 0;
  const takeUpTo = (start: number) => {
    if (start > end) parts.push(bytesToBase64(file.subarray(end, start)));
  };
  for (const picture of readFigPictures(file)) {
    const start = picture.byteOffset - file.byteOffset;
    const hash = await sha256HexBeside(picture.slice());
    if (start < end || lacking.includes(hash)) continue;
    takeUpTo(start);
    parts.push(mediaReference(hash));
    end = start + picture.length;
  }
  takeUpTo(file.length);
  return parts;
}
