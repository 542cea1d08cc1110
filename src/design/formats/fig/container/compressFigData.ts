import { type Zippable, zipSync } from 'fflate';
import { writeFigKiwiContainer } from './figKiwiStream';

/** All that a .fig file is made of. */
export interface FigPackage {
  schemaDeflated: Uint8Array;
  /** The encoded message. */
  kiwiData: Uint8Array;
  thumbnailPNG: Uint8Array;
  metaJSON: string;
  /** Each named "images/" and its hash. */
  images?: readonly { name: string; data: Uint8Array }[];
  /** That of the file which the design came from. */
  figKiwiVersion?: number;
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

const stored = { level: 0 } as const;
