import { errorCodes } from 'fastify';
import { inlineImagesIn, mediaHashOf, replacePictures } from '#collaboration/document';
import { largeBodySize } from '../answers/bodySizes';
import { readOrRefuse } from '../answers/readOrRefuse';
import { knownPictures } from '../sync/knownPictures';

/**
 * Puts the pictures of an earlier version, of which this is the JSON text, back in where an upload only names them, or gives the hashes of those that it
 * doesn't have. The upload gets no larger than one that brings them may be.
 */
export function restorePictures<Upload>(upload: Upload, earlier: string): Upload | { lacking: string[] } {
  const pictures = knownPictures(inlineImagesIn(earlier));
  const lacking = new Set<string>();
  let size = Buffer.byteLength(JSON.stringify(upload));
  const restored = readOrRefuse(() =>
    replacePictures(upload, (text) => {
      const hash = mediaHashOf(text);
      if (!hash) return text;
      const picture = pictures.get(hash);
      if (!picture) {
        lacking.add(hash);
        return text;
      }
      // The same one may stand in thousands of places.
      size += picture.length - text.length;
      return picture;
    }),
  );
  if (size > largeBodySize) throw new errorCodes.FST_ERR_CTP_BODY_TOO_LARGE();
  return lacking.size ? { lacking: [...lacking] } : restored;
}
