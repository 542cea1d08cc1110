import { ENGINE_PLUGIN_ID, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** Where a record has what the studio keeps in several parts, once that is parsed. */
export const parsedData = 'parsedPluginData';

const { comments, enabledLibraries, token, modeConditions, boundVariables } = NodeMetadataKeys;
const keys = [comments, enabledLibraries, token, modeConditions, boundVariables].map(({ key }) => key);

export interface ParsedRecord extends Fig.NodeChange {
  readonly [parsedData]?: Readonly<Record<string, unknown>>;
}

/** The record, and what it says of layers in an instance, with such texts as what they say. They stay texts where they say nothing. */
export function withParsedData(said: Fig.NodeChange): ParsedRecord {
  const record = withOverrides(said, withParsedData);
  const parsed = new Map(
    record.pluginData?.flatMap((entry) => {
      const value = entry.pluginID === ENGINE_PLUGIN_ID && keys.includes(entry.key ?? '') && parse(entry.value);
      return value ? [[entry, value]] : [];
    }),
  );
  if (!parsed.size) return record;
  const rest = (record.pluginData ?? []).filter((entry) => !parsed.has(entry));
  const values = Object.fromEntries(Array.from(parsed, ([{ key }, value]) => [key, value]));
  return { ...record, pluginData: rest, [parsedData]: values };
}

export function withDataAsTexts({ [parsedData]: parsed, ...said }: ParsedRecord): Fig.NodeChange {
  const record = withOverrides(said, withDataAsTexts);
  if (!parsed) return record;
  const entries = Object.entries(parsed).map(([key, value]) => ({
    pluginID: ENGINE_PLUGIN_ID,
    key,
    value: JSON.stringify(value),
  }));
  return { ...record, pluginData: [...(record.pluginData ?? []), ...entries] };
}

function withOverrides(record: Fig.NodeChange, change: (override: Fig.NodeChange) => Fig.NodeChange): Fig.NodeChange {
  const { symbolData } = record;
  const symbolOverrides = symbolData?.symbolOverrides?.map(change);
  return symbolOverrides ? { ...record, symbolData: { ...symbolData, symbolOverrides } } : record;
}

function parse(text: string | undefined): unknown {
  try {
    return JSON.parse(text ?? '');
  } catch {
    return undefined;
  }
}
