/*
 * Builds the bytes of a small design file from plain records, so that a test can state its input
 * in code. The schema that encodes the message is also packed beside it, so a reader can decode
 * the one with the other.
 */
import { deflateSync } from 'fflate';
import { compressFigDataSync, type FigPackage } from '../fig/container/compressFigDataSync';
import type { Message, NodeChange } from '../fig/schema/FigRecords';
import { builtinFigSchema } from '../fig/schema/figSchema';
import { encodeKiwiBinarySchema } from '../kiwi/binarySchema';
import { compileKiwiSchema } from '../kiwi/compileKiwiSchema';

/** A .fig file with these records, for tests. */
export function createFigFile(...content: Parameters<typeof createFigPackage>): Uint8Array {
  return compressFigDataSync(createFigPackage(...content));
}

/**
 * `parts` is spread last, so what a test gives there replaces even the schema or message made from
 * the records.
 */
export function createFigPackage(
  nodeChanges: NodeChange[],
  parts: Partial<FigPackage> = {},
  blobs: Uint8Array[] = [],
  schema = builtinFigSchema(),
): FigPackage {
  const message: Message = { type: 'NODE_CHANGES', nodeChanges, blobs: blobs.map((bytes) => ({ bytes })) };
  return {
    schemaDeflated: deflateSync(encodeKiwiBinarySchema(schema)),
    kiwiData: compileKiwiSchema(schema).encodeMessage(message),
    thumbnailPNG: Uint8Array.of(0x89, 0x50),
    metaJSON: '{}',
    ...parts,
  };
}
