import { createHash } from 'node:crypto';

/** The pictures of a version that is here, under the hashes by which devices name them when they send the next one. */
export function knownPictures<Picture extends string | Uint8Array>(pictures: Iterable<Picture>): Map<string, Picture> {
  const byHash = new Map<string, Picture>();
  for (const picture of pictures) byHash.set(createHash('sha256').update(picture).digest('hex'), picture);
  return byHash;
}
