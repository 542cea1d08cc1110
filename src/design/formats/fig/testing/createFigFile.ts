/*
 * Encodes a list of records as one message in the builtin schema and packs it with that schema, a
 * thumbnail and metadata; the other function compresses such a package into the bytes of a file.
 */
import { deflateSync } from 'fflate';
import { compileKiwiSchema } from '../../kiwi/compileKiwiSchema';
import { compressFigDataSync, type FigPackage } from '../container/compressFigDataSync';
import type { Message, NodeChange } from '../schema/FigRecords';
import { builtinFigSchema, encodeBuiltinSchema } from '../schema/figSchema';

/** A .fig file with these records, for tests. */
export function createFigFile(...content: Parameters<typeof createFigPackage>): Uint8Array {
  return compressFigDataSync(createFigPackage(...content));
}

export function createFigPackage(
  nodeChanges: NodeChange[],
  parts: Partial<FigPackage> = {},
  blobs: Uint8Array[] = [],
): FigPackage {
  const message: Message = { type: 'NODE_CHANGES', nodeChanges, blobs: blobs.map((bytes) => ({ bytes })) };
  // `parts` comes last, so an entry given there replaces the one made here: with its own
  // `kiwiData`, the package holds nothing of `nodeChanges` or `blobs`.
  return {
    schemaDeflated: deflateSync(encodeBuiltinSchema()),
    kiwiData: compileKiwiSchema(builtinFigSchema()).encodeMessage(message),
    thumbnailPNG: Uint8Array.of(0x89, 0x50),
    metaJSON: '{}',
    ...parts,
  };
}
