/*
 * Collects from a file's record what is needed to write a layer back. A layer with a record of its
 * own gets its id, order, raw size and transform, overrides and remaining raw fields; one shown by
 * an instance gets only its order, layout fields and scale factor. Both pick fields by name
 * through kept, so the lists in rawFields decide what ends up where.
 */
import { createSourceMetadata, type SourceMetadata } from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { FIELDS_KEPT_OTHERWISE, STACK_FIELD_NAMES } from './rawFields';
import { wrapFigBlobs } from './wrapFigBlobs';

/** All that brings a layer back into its file as it was. Layers within an instance have none of it: their component has the record. */
export function readSourceMetadata(record: Fig.NodeChange, blobs: readonly Uint8Array[]): SourceMetadata {
  const { guid, parentIndex, size, transform, symbolData, derivedSymbolData } = record;
  // Stack fields, size, transform and symbolData are filtered out here because they are read
  // separately below.
  const rawNodeFields = wrapFigBlobs(
    kept(record, (name) => !FIELDS_KEPT_OTHERWISE.has(name)),
    blobs,
  );
  return {
    format: 'fig',
    id: guid ? guidToString(guid) : null,
    orderKey: parentIndex?.position ?? null,
    editedFields: none,
    fig: {
      rawSize: size ?? null,
      rawTransform: transform ?? null,
      rawNodeFields,
      layout: kept(record, isStackName),
      symbolOverrides: wrapFigBlobs(symbolData?.symbolOverrides ?? none, blobs),
      derivedSymbolData: wrapFigBlobs(derivedSymbolData ?? none, blobs),
      derivedSymbolDataLayoutVersion: record.derivedSymbolDataLayoutVersion ?? null,
      uniformScaleFactor: symbolData?.uniformScaleFactor ?? null,
    },
  };
}

const none: readonly never[] = [];

/** The same for a layer that an instance shows: its component has the record. */
export function readOccurrenceMetadata(record: Fig.NodeChange): SourceMetadata {
  // The inner spread is needed as well: this fig object replaces the default one whole, and its
  // other fields would be missing otherwise.
  return {
    ...withoutSource,
    orderKey: record.parentIndex?.position ?? null,
    fig: {
      ...withoutSource.fig,
      layout: kept(record, isStackName),
      uniformScaleFactor: record.symbolData?.uniformScaleFactor ?? null,
    },
  };
}

const withoutSource = createSourceMetadata();

const stackNames: ReadonlySet<string> = new Set(STACK_FIELD_NAMES);
const isStackName = (name: string) => stackNames.has(name);

function kept(record: Fig.NodeChange, isKept: (name: string) => boolean): Readonly<Record<string, unknown>> {
  // Made at the first match only, so a record with nothing to keep gets the shared noFields, which
  // must therefore never be written to.
  let fields: Record<string, unknown> | undefined;
  for (const name in record)
    if (isKept(name)) {
      fields ??= {};
      fields[name] = Reflect.get(record, name);
    }
  return fields ?? noFields;
}

const noFields = {};
