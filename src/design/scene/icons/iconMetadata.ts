import { readEngineMetadata, writeEngineMetadata } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { DesignNode } from '../nodes/DesignNode';
import type { PluginDataEntry } from '../nodes/PluginDataEntry';

/** The icon that a node was made from. */
export interface IconRecord {
  /** Its collection, a colon and its own name. */
  readonly name: string;
  /** The fingerprint of its picture as it came. */
  readonly glyph?: string;
}

/** A paint of an icon's part that takes the icon's colour. */
export type IconTint = 'fill' | 'stroke';

type PluginDataHolder = Pick<DesignNode, 'pluginData'>;

export function getIconRecord({ pluginData }: PluginDataHolder): IconRecord | null {
  return readEngineMetadata(pluginData, NodeMetadataKeys.icon);
}

/** The node's plugin data with the record, or without any. */
export function setIconRecord({ pluginData }: PluginDataHolder, record: IconRecord | null): PluginDataEntry[] {
  return writeEngineMetadata(pluginData, NodeMetadataKeys.icon, record);
}

export function getIconTint({ pluginData }: PluginDataHolder): readonly IconTint[] {
  return readEngineMetadata(pluginData, NodeMetadataKeys.iconTint) ?? [];
}

export function setIconTint({ pluginData }: PluginDataHolder, tint: readonly IconTint[]): PluginDataEntry[] {
  return writeEngineMetadata(pluginData, NodeMetadataKeys.iconTint, tint.length ? [...tint] : null);
}

/** An icon's name without its collection. */
export function iconBareName(iconId: string): string {
  return iconId.slice(iconId.indexOf(':') + 1);
}

/** Whether a layer still has the name that its icon gave it. */
export function matchesIconName(layerName: string, iconId: string): boolean {
  return layerName === iconBareName(iconId) || layerName === `Icon / ${iconId}`;
}
