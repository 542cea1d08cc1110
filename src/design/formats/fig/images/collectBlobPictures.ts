import { bytesToHex } from '#design/scene';
import { visitRecord } from '../records/visitRecord';
import type { Image, NodeChange } from '../schema/FigRecords';

/**
 * Adds the pictures that a record has among the blobs, as in old files, which have no archive around them. Where only the small copy of a
 * picture is there, the record takes that.
 */
export function collectBlobPictures(
  record: NodeChange,
  blobs: readonly Uint8Array[],
  pictures: Map<string, Uint8Array>,
): void {
  const add = ({ hash, dataBlob = -1 }: Image = {}): boolean => {
    const bytes = blobs[dataBlob];
    if (!hash || !bytes) return false;
    const key = bytesToHex(hash);
    if (!pictures.has(key)) pictures.set(key, bytes);
    return true;
  };
  visitRecord(record, ({ fillPaints = [], strokePaints = [], backgroundPaints = [] }) => {
    for (const paint of [...fillPaints, ...strokePaints, ...backgroundPaints]) {
      const { image, imageThumbnail, animatedImage } = paint;
      add(animatedImage);
      const hasSmall = add(imageThumbnail);
      if (!add(image) && hasSmall && imageThumbnail) paint.image = imageThumbnail;
    }
  });
}
