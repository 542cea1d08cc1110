import { createSourceMetadata, type SourceMetadata } from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { RAW_NODE_FIELD_NAMES, STACK_FIELD_NAMES, UNREAD_FIELD_NAMES } from './rawFields';
import { wrapFigBlobs } from './wrapFigBlobs';

/** All that brings a layer back into its file as it was. */
export function readSourceMetadata(record: Fig.NodeChange, blobs: readonly Uint8Array[]): SourceMetadata {
  const { guid, parentIndex, size, transform, symbolData, componentPropAssignments, derivedSymbolData } = record;
  const rawNodeFields = wrapFigBlobs(kept(record, rawNames), blobs);
  return {
    format: 'fig',
    id: guid ? guidToString(guid) : null,
    orderKey: parentIndex?.position ?? null,
    editedFields: none,
    fig: {
      rawSize: size ?? null,
      rawTransform: transform ?? null,
      rawNodeFields: shownAsRectangles.has(record.type) ? { ...rawNodeFields, type: record.type } : rawNodeFields,
      layout: kept(record, stackNames),
      symbolOverrides: wrapFigBlobs(symbolData?.symbolOverrides ?? none, blobs),
      componentPropAssignments: wrapFigBlobs(componentPropAssignments ?? none, blobs),
      derivedSymbolData: wrapFigBlobs(derivedSymbolData ?? none, blobs),
      derivedSymbolDataLayoutVersion: record.derivedSymbolDataLayoutVersion ?? null,
      uniformScaleFactor: symbolData?.uniformScaleFactor ?? null,
    },
  };
}

const none: readonly never[] = [];

/** They are still something else in the file. */
const shownAsRectangles: ReadonlySet<string | undefined> = new Set(['SLICE', 'BRUSH']);

/** The same for a layer that an instance shows: its component has the record. */
export function readOccurrenceMetadata(record: Fig.NodeChange): SourceMetadata {
  return {
    ...withoutSource,
    orderKey: record.parentIndex?.position ?? null,
    fig: {
      ...withoutSource.fig,
      layout: kept(record, stackNames),
      uniformScaleFactor: record.symbolData?.uniformScaleFactor ?? null,
    },
  };
}

const withoutSource = createSourceMetadata();

const rawNames: ReadonlySet<string> = new Set([...RAW_NODE_FIELD_NAMES, ...UNREAD_FIELD_NAMES]);
const stackNames: ReadonlySet<string> = new Set(STACK_FIELD_NAMES);

/** A record has some 20 fields: to go through these is faster than to ask for each of the names. */
function kept(record: Fig.NodeChange, names: ReadonlySet<string>): Readonly<Record<string, unknown>> {
  let fields: Record<string, unknown> | undefined;
  for (const name in record)
    if (names.has(name)) {
      fields ??= {};
      fields[name] = Reflect.get(record, name);
    }
  return fields ?? noFields;
}

const noFields = {};
