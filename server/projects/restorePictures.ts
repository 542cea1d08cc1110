import { randomUUID } from 'node:crypto';
import { errorCodes } from 'fastify';
import { mediaHashOf, replacePictures } from '#collaboration/document';
import { largeBodySize } from '../answers/bodySizes';
import { partsWithPictures, picturesIn } from '../answers/picturesIn';
import { readOrRefuse } from '../answers/readOrRefuse';
import { knownPictures } from '../sync/knownPictures';

/**
 * The JSON text of a project with the pictures of an earlier version, of which `earlier` is that text, put back in where it only names them, or the hashes of
 * those that this doesn't have. It gets no larger than an upload that brings them may be. All of it are bytes: as letters, megabytes of pictures would take
 * the server ten times as long.
 */
export function restorePictures(project: object, earlier: Buffer): Buffer | { lacking: string[] } {
  const pictures = knownPictures(picturesIn(earlier));
  const lacking = new Set<string>();
  const mark = randomUUID();
  const marked = readOrRefuse(() =>
    replacePictures(project, (text) => {
      const hash = mediaHashOf(text);
      if (hash && !pictures.has(hash)) lacking.add(hash);
      return hash ? `${mark}${hash};` : text;
    }),
  );
  if (lacking.size) return { lacking: [...lacking] };
  const parts = partsWithPictures(JSON.stringify(marked), mark, (hash) => pictures.get(hash));
  // The same one may stand in thousands of places.
  if (parts.reduce((size, { length }) => size + length, 0) > largeBodySize)
    throw new errorCodes.FST_ERR_CTP_BODY_TOO_LARGE();
  return Buffer.concat(parts);
}
