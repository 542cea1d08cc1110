import {
  type DesignNode,
  isRowOrColumn,
  type NodeMetadataKey,
  NodeMetadataKeys,
  type PluginDataEntry,
  writeEngineMetadata,
} from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import type { FigWriteContext } from './FigWriteContext';
import { gridLayoutOf } from './layout/gridLayoutOf';
import { huggedSizes } from './layout/serializeLayoutProps';
import { ownStrokeShapes } from './look/strokeBase';
import { changedFields } from './source/layerInFile';
import { pluginDataToFig } from './source/pluginDataToFig';
import { wholeFamilyName } from './text/fontFields';
import { guidOf } from './variables/bindingRecords';

/**
 * What extensions keep with a node, and what the studio keeps there because files have no field for it. `overridden`: which fields the instance
 * around it has changed, if that needs to be said.
 */
export function writePluginData(
  context: FigWriteContext,
  node: DesignNode,
  overridden?: readonly string[],
): Fig.NodeChange {
  let entries: readonly PluginDataEntry[] = context.pluginDataOverrides.get(node.id) ?? node.pluginData;
  const keep = <Value>(key: NodeMetadataKey<Value>, value: Value | null) => {
    entries = writeEngineMetadata(entries, key, value);
  };
  const { type, exportSettings, textPathBox, textDirection, textLanguage, layoutDirection } = node;
  const hugged = huggedSizes(context, node);

  if (type === 'TEXT') keep(NodeMetadataKeys.textDirection, textDirection === 'AUTO' ? null : textDirection);
  if (type === 'TEXT') keep(NodeMetadataKeys.textLanguage, textLanguage);
  if (type === 'TEXT') keep(NodeMetadataKeys.fontFamily, wholeFamilyName(node.fontFamily));
  if (hugged !== undefined) keep(NodeMetadataKeys.huggedSizes, hugged);
  keep(NodeMetadataKeys.layoutDirection, layoutDirection === 'AUTO' ? null : layoutDirection);
  keep(NodeMetadataKeys.strokeShapes, ownStrokeShapes(node)?.map((shape) => ({ ...shape })) ?? null);
  keep(NodeMetadataKeys.stretchesChildren, isRowOrColumn(node) && node.counterAxisAlign === 'STRETCH' ? true : null);
  if (type === 'COMPONENT_SET') keep(NodeMetadataKeys.nodeType, 'COMPONENT_SET');
  keep(NodeMetadataKeys.boundVariables, boundVariablesOf(context, node));
  keep(NodeMetadataKeys.gridLayout, gridLayoutOf(node));
  // A layer in an instance would have those of its component otherwise.
  if (overridden) keep(NodeMetadataKeys.exportSettings, [...exportSettings]);
  else if (changedFields(context.graph, node).has('exportSettings'))
    keep(NodeMetadataKeys.exportSettings, exportSettings.length ? [...exportSettings] : null);
  // Its record is as large as the box.
  if (textPathBox) keep(NodeMetadataKeys.textPathBox, null);
  keep(NodeMetadataKeys.librarySource, node.librarySource);
  keep(NodeMetadataKeys.overriddenFields, overridden ? [...overridden] : null);

  const relaunch = node.pluginRelaunchData.map(({ pluginId, ...command }) => ({ pluginID: pluginId, ...command }));
  return {
    ...(entries.length > 0 && { pluginData: pluginDataToFig(entries) }),
    ...(relaunch.length > 0 && { pluginRelaunchData: relaunch }),
  };
}

/** Variables by field, under the names that they have in this file. */
function boundVariablesOf({ graph, varIdToGuid }: FigWriteContext, { boundVariables }: DesignNode) {
  const bound = Object.entries(boundVariables).filter(([, id]) => graph.variables.has(id));
  return bound.length
    ? Object.fromEntries(bound.map(([field, id]) => [field, guidToString(guidOf(varIdToGuid, id))]))
    : null;
}
