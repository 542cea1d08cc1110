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
  if (file.length > designLimits.fileBytes)
    throw new Error('Дизайн превышает лимит 16 МБ. Удалите неиспользуемые изображения или разделите страницы.');
  checkFigFile(file);
}

const stored = { level: 0 } as const;
