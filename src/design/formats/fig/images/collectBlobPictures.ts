import { bytesToHex } from '#design/scene';
import { visitRecord } from '../records/visitRecord';
import type { NodeChange } from '../schema/FigRecords';

/** Adds the pictures that a record has among the blobs, as in old files, which have no archive around them. */
export function collectBlobPictures(
  record: NodeChange,
  blobs: readonly Uint8Array[],
  pictures: Map<string, Uint8Array>,
): void {
  visitRecord(record, ({ fillPaints = [], strokePaints = [], backgroundPaints = [] }) => {
    for (const { image } of [...fillPaints, ...strokePaints, ...backgroundPaints]) {
      const bytes = blobs[image?.dataBlob ?? -1];
      if (!image?.hash || !bytes) continue;
      const hash = bytesToHex(image.hash);
      if (!pictures.has(hash)) pictures.set(hash, bytes);
    }
  });
}
