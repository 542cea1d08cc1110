import type { DesignNode } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** What extensions keep with a layer, the studio's own entries included. */
export function readPluginData({ pluginData = [] }: Fig.NodeChange): DesignNode['pluginData'] {
  return pluginData.map(({ pluginID: pluginId = '', key = '', value = '' }) => ({ pluginId, key, value }));
}
