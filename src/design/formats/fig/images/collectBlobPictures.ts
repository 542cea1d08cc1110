import { bytesToHex } from '#design/scene';
import { visitRecord } from '../records/visitRecord';
import type { Image, NodeChange } from '../schema/FigRecords';

/** Adds the pictures that a record has among the blobs, as in old files, which have no archive around them. */
export function collectBlobPictures(
  record: NodeChange,
  blobs: readonly Uint8Array[],
  pictures: Map<string, Uint8Array>,
): void {
  const add = ({ hash, dataBlob = -1 }: Image = {}, standIn?: Uint8Array) => {
    const bytes = blobs[dataBlob] ?? standIn;
    const key = bytes && hash && bytesToHex(hash);
    if (key && !pictures.has(key)) pictures.set(key, bytes);
    return bytes;
  };
  visitRecord(record, ({ fillPaints = [], strokePaints = [], backgroundPaints = [] }) => {
    for (const { image, imageThumbnail, animatedImage } of [...fillPaints, ...strokePaints, ...backgroundPaints]) {
      // Of some pictures only the small one is there.
      add(image, add(imageThumbnail));
      add(animatedImage);
    }
  });
}
