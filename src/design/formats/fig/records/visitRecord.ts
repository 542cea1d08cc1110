import { guidToString } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';

/**
 * Shows a record and all that it holds of the same kind: the styles of its characters and what it says about layers inside instances, with the
 * path to these.
 */
export function visitRecord(
  record: NodeChange,
  visit: (record: NodeChange, path: readonly string[]) => void,
  path: readonly string[] = [],
): void {
  visit(record, path);
  const { textData, vectorData, symbolData, derivedSymbolData = [] } = record;
  for (const style of textData?.styleOverrideTable ?? []) visitRecord(style, visit, path);
  for (const style of vectorData?.styleOverrideTable ?? []) visitRecord(style, visit, path);
  for (const override of [...(symbolData?.symbolOverrides ?? []), ...derivedSymbolData])
    visitRecord(override, visit, [...path, ...(override.guidPath?.guids ?? []).map(guidToString)]);
}
