import { ENGINE_PLUGIN_ID, type NodeMetadataKey } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** What the studio itself left in the file; null for what is missing or can't be read. */
export function readRecordMetadata<Value>({ pluginData }: Fig.NodeChange, key: NodeMetadataKey<Value>): Value | null {
  // Most records have no such entry, and each is asked for several.
  if (pluginData)
    for (const entry of pluginData)
      if (entry.pluginID === ENGINE_PLUGIN_ID && entry.key === key.key) return key.decode(entry.value);
  return null;
}
