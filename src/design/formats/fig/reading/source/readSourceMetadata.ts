import { createSourceMetadata, type SourceMetadata } from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { RAW_NODE_FIELD_NAMES, STACK_FIELD_NAMES } from './rawFields';
import { wrapFigBlobs } from './wrapFigBlobs';

/** All that brings a layer back into its file as it was. */
export function readSourceMetadata(record: Fig.NodeChange, blobs: readonly Uint8Array[]): SourceMetadata {
  const { guid, parentIndex, size, transform, symbolData, componentPropAssignments, derivedSymbolData } = record;
  const wrapped = wrapFigBlobs(
    {
      rawNodeFields: kept(record, rawNames),
      symbolOverrides: symbolData?.symbolOverrides ?? [],
      componentPropAssignments: componentPropAssignments ?? [],
      derivedSymbolData: derivedSymbolData ?? [],
    },
    blobs,
  );
  return {
    format: 'fig',
    id: guid ? guidToString(guid) : null,
    orderKey: parentIndex?.position ?? null,
    editedFields: [],
    fig: {
      ...wrapped,
      rawSize: size ?? null,
      rawTransform: transform ?? null,
      derivedSymbolDataLayoutVersion: record.derivedSymbolDataLayoutVersion ?? null,
      uniformScaleFactor: symbolData?.uniformScaleFactor ?? null,
      layout: kept(record, stackNames),
    },
  };
}

/** The same for a layer that an instance shows: its component has the record. */
export function readOccurrenceMetadata(record: Fig.NodeChange): SourceMetadata {
  const source = createSourceMetadata();
  return {
    ...source,
    orderKey: record.parentIndex?.position ?? null,
    fig: {
      ...source.fig,
      layout: kept(record, stackNames),
      uniformScaleFactor: record.symbolData?.uniformScaleFactor ?? null,
    },
  };
}

const rawNames: ReadonlySet<string> = new Set(RAW_NODE_FIELD_NAMES);
const stackNames: ReadonlySet<string> = new Set(STACK_FIELD_NAMES);

/** A record has some 20 fields: to go through these is faster than to ask for each of the names. */
function kept(record: Fig.NodeChange, names: ReadonlySet<string>): Record<string, unknown> {
  const fields: Record<string, unknown> = {};
  for (const [name, value] of Object.entries(record)) if (names.has(name)) fields[name] = value;
  return fields;
}
