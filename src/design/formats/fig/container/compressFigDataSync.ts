import { type Zippable, zipSync } from 'fflate';
import { designLimits } from '#design/scene';
import { checkFigFile } from './checkFigFile';
import { writeFigKiwiContainer } from './figKiwiStream';

/** All that a .fig file is made of. */
export interface FigPackage {
  schemaDeflated: Uint8Array;
  /** The encoded message. */
  kiwiData: Uint8Array;
  thumbnailPNG: Uint8Array;
  metaJSON: string;
  /** Each named "images/" and its hash. */
  images?: readonly FigImageEntry[];
  /** The format version of the file which the design came from. */
  figKiwiVersion?: number;
}

export interface FigImageEntry {
  name: string;
  data: Uint8Array;
}

/** Packs a .fig file. All but the little text is stored as it is, so that a file never unpacks to much more than its own size. */
export function compressFigDataSync(parts: FigPackage): Uint8Array {
  const entries: Zippable = {
    'canvas.fig': [writeFigKiwiContainer(parts.schemaDeflated, parts.kiwiData, parts.figKiwiVersion), stored],
    'thumbnail.png': [parts.thumbnailPNG, stored],
    'meta.json': new TextEncoder().encode(parts.metaJSON),
  };
  for (const { name, data } of parts.images ?? []) entries[name] = [data, stored];
  return zipSync(entries);
}

/** Throws when a finished file could not be opened again, so that the last one that can stays in its place. */
export function checkFinishedFile(file: Uint8Array): void {
  checkPackedSize(file.length);
  checkFigFile(file);
}

/** Throws when the file of a design would have too many bytes. */
export function checkPackedSize(bytes: number): void {
  if (bytes <= designLimits.fileBytes) return;
  // Above the limit it is never rounded down to it.
  const size = Math.ceil(bytes / 1024 ** 2);
  throw new Error(
    `Дизайн занял бы ${size} МБ, а может занимать до 16 МБ. Уменьшите картинки, упростите рисунки или вынесите часть в другой дизайн.`,
  );
}

const stored = { level: 0 } as const;
