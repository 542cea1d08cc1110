import type { WrappedBlob } from '../../reading/source/wrapFigBlobs';
import type { VariableDataMapEntry } from '../../schema/FigRecords';
import { blobIndexOf, type FigWriteContext } from '../FigWriteContext';

/** Brings a value that was kept from a file into one that is written: its blobs have other numbers there. */
export function encodeKeptRawValue<Value>(context: FigWriteContext, value: Value): Value {
  return encode(context, value) as Value; // the same but for the numbers of blobs
}

function encode(context: FigWriteContext, value: unknown): unknown {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  if (Array.isArray(value)) return value.map((item) => encode(context, item));
  if (isWrappedBlob(value)) return blobIndexOf(context, value.__quireFieldFigmaBlob);
  // What a library has goes by its key alone, which other files know too.
  if ('assetRef' in value && 'guid' in value) return encode(context, { assetRef: value.assetRef });
  return Object.fromEntries(
    Object.entries(value).flatMap(([name, field]) => {
      const kept = consumptionMaps.has(name) ? knownEntries(field) : field;
      return kept === undefined ? [] : [[name, renameLayoutValue(name, encode(context, kept))]];
    }),
  );
}

function isWrappedBlob(value: object): value is WrappedBlob {
  return '__quireFieldFigmaBlob' in value;
}

const consumptionMaps: ReadonlySet<string> = new Set(['variableConsumptionMap', 'parameterConsumptionMap']);

/** Other kinds of data name things that only the file's own program has. */
const knownDataTypes: ReadonlySet<string | undefined> = new Set([
  'BOOLEAN',
  'FLOAT',
  'STRING',
  'ALIAS',
  'EXPRESSION',
  'COLOR',
  'SYMBOL_ID',
  'TEXT_DATA',
  'PROP_REF',
  'FONT_STYLE',
]);

function knownEntries(map: unknown): { entries: readonly unknown[] } | undefined {
  const { entries } = (map ?? {}) as { entries?: unknown };
  const kept = Array.isArray(entries)
    ? entries.filter(
        // Without any data, an entry says that its field has left the variable of the component.
        ({ variableData }: VariableDataMapEntry) =>
          !variableData || knownDataTypes.has(variableData.dataType) || variableData.value?.propRefValue,
      )
    : [];
  return kept.length ? { entries: kept } : undefined;
}

const justifications: ReadonlySet<string> = new Set([
  'stackJustify',
  'stackPrimaryAlignItems',
  'stackCounterAlign',
  'stackCounterAlignItems',
]);

/** Some programs write values that others don't know. */
function renameLayoutValue(name: string, value: unknown): unknown {
  if (value === 'STRETCH' && name === 'stackCounterAlignItems') return 'MIN';
  return value === 'SPACE_EVENLY' && justifications.has(name) ? 'SPACE_BETWEEN' : value;
}
