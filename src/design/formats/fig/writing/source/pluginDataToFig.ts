/*
 * Copies plugin entries into file records in order, respelling only the id's key.
 */
import type { PluginDataEntry } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

export function pluginDataToFig(entries: readonly PluginDataEntry[]): Fig.PluginData[] {
  return entries.map(({ pluginId, key, value }) => ({ pluginID: pluginId, key, value }));
}
