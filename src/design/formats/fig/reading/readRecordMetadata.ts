import { ENGINE_PLUGIN_ID, type NodeMetadataKey } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** What the studio itself left in the file; null for what is missing or can't be read. */
export function readRecordMetadata<Value>({ pluginData }: Fig.NodeChange, key: NodeMetadataKey<Value>): Value | null {
  return key.decode(pluginData?.find((entry) => entry.pluginID === ENGINE_PLUGIN_ID && entry.key === key.key)?.value);
}
