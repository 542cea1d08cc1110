/** A text that an extension keeps with a node, a variable or a collection. */
export interface PluginDataEntry {
  readonly pluginId: string;
  readonly key: string;
  readonly value: string;
}
