import type { PluginDataEntry } from '../nodes/PluginDataEntry';
import type { NodeMetadataKey } from './NodeMetadataKey';

/** The studio's own entries carry it where extensions have theirs. */
export const ENGINE_PLUGIN_ID = 'quire-field';

type Entries = readonly PluginDataEntry[];

export function isEngineMetadataEntry({ pluginId, key }: PluginDataEntry, { key: name }: { key: string }): boolean {
  return pluginId === ENGINE_PLUGIN_ID && key === name;
}

/** Also true for an entry that can't be read. */
export function hasEngineMetadata(entries: Entries | undefined, key: { key: string }): boolean {
  return entries?.some((entry) => isEngineMetadataEntry(entry, key)) ?? false;
}

export function readEngineMetadata<Value>(entries: Entries | undefined, key: NodeMetadataKey<Value>): Value | null {
  return key.decode(entries?.find((entry) => isEngineMetadataEntry(entry, key))?.value);
}

/** For kinds of which a node can have several entries. */
export function readEngineMetadataEntries<Value>(entries: Entries | undefined, key: NodeMetadataKey<Value>): Value[] {
  return (entries ?? [])
    .filter((entry) => isEngineMetadataEntry(entry, key))
    .map(({ value }) => key.decode(value))
    .filter((value) => value !== null);
}

export function encodeEngineMetadata<Value>(key: NodeMetadataKey<Value>, value: Value): PluginDataEntry {
  return { pluginId: ENGINE_PLUGIN_ID, key: key.key, value: key.encode(value) };
}

export function removeEngineMetadata(entries: Entries, keys: readonly { key: string }[]): PluginDataEntry[] {
  return entries.filter((entry) => !keys.some((key) => isEngineMetadataEntry(entry, key)));
}

/** Replaces all entries of the kind; the new ones come last. */
export function writeEngineMetadataEntries<Value>(
  entries: Entries,
  key: NodeMetadataKey<Value>,
  values: readonly Value[],
): PluginDataEntry[] {
  return [...removeEngineMetadata(entries, [key]), ...values.map((value) => encodeEngineMetadata(key, value))];
}

/** Without a value the entry goes. */
export function writeEngineMetadata<Value>(
  entries: Entries,
  key: NodeMetadataKey<Value>,
  value: Value | null | undefined,
): PluginDataEntry[] {
  return writeEngineMetadataEntries(entries, key, value === null || value === undefined ? [] : [value]);
}
