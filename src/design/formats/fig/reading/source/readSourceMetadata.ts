import { createSourceMetadata, type SourceMetadata } from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import { RAW_NODE_FIELD_NAMES, STACK_FIELD_NAMES } from './rawFields';
import { wrapFigBlobs } from './wrapFigBlobs';

/** All that brings a layer back into its file as it was. */
export function readSourceMetadata(record: Fig.NodeChange, blobs: readonly Uint8Array[]): SourceMetadata {
  const { guid, parentIndex, size, transform, symbolData, componentPropAssignments, derivedSymbolData } = record;
  const kept = wrapFigBlobs(
    {
      rawNodeFields: pickFields(record, RAW_NODE_FIELD_NAMES),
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
      ...kept,
      rawSize: size ?? null,
      rawTransform: transform ?? null,
      derivedSymbolDataLayoutVersion: record.derivedSymbolDataLayoutVersion ?? null,
      uniformScaleFactor: symbolData?.uniformScaleFactor ?? null,
      layout: pickFields(record, STACK_FIELD_NAMES),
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
      layout: pickFields(record, STACK_FIELD_NAMES),
      uniformScaleFactor: record.symbolData?.uniformScaleFactor ?? null,
    },
  };
}
