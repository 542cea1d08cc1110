import { Gunzip } from 'fflate';
import { crc32 } from '#basics';

/** What is said about a file that can't be unpacked. */
export interface GzipFaults {
  tooShort: string;
  tooLarge: string;
  severalMembers: string;
  damaged: string;
}

/** Whether the bytes begin like a gzip file. */
export function isGzip([first, second]: Uint8Array): boolean {
  return first === 0x1f && second === 0x8b;
}

/** The content of a gzip file of one member, unpacked piece by piece so that it never takes up much more than `mostBytes`. */
export function unpackGzip(bytes: Uint8Array, mostBytes: number, faults: GzipFaults): Uint8Array {
  if (bytes.length < 18) throw new Error(faults.tooShort);
  const trailer = new DataView(bytes.buffer, bytes.byteOffset + bytes.length - 8);
  const [checksum, size] = [trailer.getUint32(0, true), trailer.getUint32(4, true)];
  if (size > mostBytes) throw new Error(faults.tooLarge);
  const content = new Uint8Array(size);
  let length = 0;
  let hasFurtherMember = false;
  const gunzip = new Gunzip((piece) => {
    if (length + piece.length <= size) content.set(piece, length);
    length += piece.length;
  });
  gunzip.onmember = () => {
    hasFurtherMember = true;
  };
  for (let start = 0; start < bytes.length; start += 1024) {
    pushPiece(gunzip, bytes, start, faults);
    if (length > mostBytes) throw new Error(faults.tooLarge);
    if (hasFurtherMember) throw new Error(faults.severalMembers);
  }
  if (length !== size || crc32(content) !== checksum) throw new Error(faults.damaged);
  return content;
}

function pushPiece(gunzip: Gunzip, bytes: Uint8Array, start: number, faults: GzipFaults): void {
  try {
    gunzip.push(bytes.subarray(start, start + 1024), start + 1024 >= bytes.length);
  } catch {
    throw new Error(faults.damaged);
  }
}
