import { compileKiwiSchema, type KeptFields } from '../../kiwi/compileKiwiSchema';
import type { Message, NodeChange } from '../schema/FigRecords';
import { readFigKiwiStream, readFigSchema } from './figKiwiStream';
import { hasOlderLayouts, noteOlderLayout } from './olderLayouts';
import { dedupePluginData } from './pluginData';

export interface FigDocument {
  /** Never empty. With `keepFields` they hold only those fields, and `decodeWholeRecord` gives the others. */
  nodeChanges: NodeChange[];
  /** What nodes refer to by number: outlines, vector networks and, in old files, pictures. */
  blobs: Uint8Array[];
  figKiwiVersion: number;
  figSchemaDeflated: Uint8Array;
}

/** Reads a document with the schema that it brings along. */
export function decodeFigDocument(bytes: Uint8Array, keepFields?: KeptFields, unpacked?: Uint8Array): FigDocument {
  const stream = readFigKiwiStream(bytes, unpacked);
  if (!stream) throw new Error('Invalid fig-kiwi container');
  const schema = readFigSchema(stream.schemaDeflated);
  const { decodeMessage } = compileKiwiSchema(schema, keepFields);
  const { nodeChanges = [], blobs = [] }: Message = decodeMessage?.(stream.dataRaw) ?? {};
  if (!nodeChanges.length) throw new Error('No nodes found in .fig file');
  for (const node of nodeChanges) dedupePluginData(node);
  if (hasOlderLayouts(stream.version, nodeChanges)) nodeChanges.forEach(noteOlderLayout);
  return {
    nodeChanges,
    blobs: blobs.map((blob) => blob.bytes),
    figKiwiVersion: stream.version,
    figSchemaDeflated: stream.schemaDeflated.slice(),
  };
}
