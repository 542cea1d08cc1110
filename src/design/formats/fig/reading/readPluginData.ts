import { type DesignNode, NodeMetadataKeys, removeEngineMetadata } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** What extensions keep with a layer, the studio's own entries included. */
export function readPluginData({ pluginData = [] }: Fig.NodeChange): DesignNode['pluginData'] {
  const entries = pluginData.map(({ pluginID: pluginId = '', key = '', value = '' }) => ({ pluginId, key, value }));
  // What an instance has changed is among its overrides here.
  return removeEngineMetadata(entries, [NodeMetadataKeys.overriddenFields]);
}
