import { designLimits } from '#design/scene';
import { bytesAt, textAt, uint16At, uint32At } from './fileBytes';

export interface ZipEntry {
  name: string;
  isDeflated: boolean;
  /** Unpacked, in bytes, as the archive claims. */
  size: number;
  /** As the entry stands in the archive. */
  packed: Uint8Array;
}

/**
 * The entries of a ZIP archive, in the order of its directory. Only the directory tells their sizes: where programs write an archive in one
 * go, they are missing before the entries. An archive that two programs could read in two ways is refused.
 */
export function* readZipEntries(bytes: Uint8Array): Generator<ZipEntry> {
  if (bytes.length < endRecordLength || uint32At(bytes, 0) !== localSignature)
    throw new Error('Выберите локальный файл .fig, сохранённый в Figma.');
  const end = findEndRecord(bytes);
  const directory = findDirectory(bytes, end);
  const names = new Set<string>();
  let totalSize = 0;
  let totalPackedSize = 0;
  let offset = directory;
  for (let rest = uint16At(bytes, end + 10); rest > 0; rest--) {
    if (uint32At(bytes, offset) !== entrySignature) throw new Error('Повреждённая запись каталога .fig.');
    const [nameLength, extraLength, commentLength] = [28, 30, 32].map((place) => uint16At(bytes, offset + place));
    const name = textAt(bytes, offset + 46, nameLength);
    const method = uint16At(bytes, offset + 10);
    const [packedSize, size, start] = [20, 24, 42].map((place) => uint32At(bytes, offset + place));
    const isEncrypted = (uint16At(bytes, offset + 8) & 1) === 1;
    if (isEncrypted || !methods.includes(method) || packedSize === inZip64 || size === inZip64)
      throw new Error('Зашифрованный или ZIP64-файл .fig не поддерживается.');
    if (names.has(name) || !isSafeName(name)) throw new Error('Некорректные имена ресурсов в .fig.');
    names.add(name);
    totalSize += size;
    if (totalSize > designLimits.unpackedBytes) throw new Error('Распакованный .fig превышает 64 МБ.');
    if (uint32At(bytes, start) !== localSignature || uint16At(bytes, start + 8) !== method)
      throw new Error('Несогласованные заголовки ZIP в .fig.');
    const dataStart = start + 30 + uint16At(bytes, start + 26) + uint16At(bytes, start + 28);
    totalPackedSize += packedSize;
    // Entries that share their bytes would be unpacked again and again.
    if (Math.max(dataStart + packedSize, totalPackedSize) > directory)
      throw new Error('Ресурс .fig пересекается с каталогом архива.');
    yield { name, isDeflated: method === deflated, size, packed: bytesAt(bytes, dataStart, packedSize) };
    offset += 46 + nameLength + extraLength + commentLength;
  }
  if (offset !== end) throw new Error(missingDocument);
}

export const missingDocument = 'В .fig отсутствует canvas.fig.';

const localSignature = 0x04034b50;
const entrySignature = 0x02014b50;
const endSignature = 0x06054b50;
const endRecordLength = 22;
const deflated = 8;
const methods = [0, deflated];
/** Stands in place of a size that only ZIP64 can tell. */
const inZip64 = 0xffffffff;
/** Beside the pictures there are the document, its own picture and a text. */
const maxEntries = designLimits.pictures + 3;

/** The record stands last, before a comment of up to 64 KB. */
function findEndRecord(bytes: Uint8Array): number {
  const last = bytes.length - endRecordLength;
  for (let offset = last; offset >= Math.max(0, last - 0xffff); offset--) {
    if (bytes[offset] !== 0x50 || uint32At(bytes, offset) !== endSignature) continue;
    if (offset + endRecordLength + uint16At(bytes, offset + 20) === bytes.length) return offset;
  }
  throw new Error('Повреждённый ZIP-контейнер .fig.');
}

function findDirectory(bytes: Uint8Array, end: number): number {
  const [part, firstPart, countHere, count] = [4, 6, 8, 10].map((place) => uint16At(bytes, end + place));
  if (part || firstPart || countHere !== count || count === 0 || count > maxEntries)
    throw new Error('Многотомные и слишком большие ZIP-контейнеры .fig не поддерживаются.');
  const start = uint32At(bytes, end + 16);
  if (start + uint32At(bytes, end + 12) !== end) throw new Error('Повреждённый каталог .fig.');
  return start;
}

/** Other names could lead out of the folder that somebody unpacks the archive into. */
function isSafeName(name: string): boolean {
  return !name.includes('\0') && !name.startsWith('/') && !name.split('/').includes('..');
}
