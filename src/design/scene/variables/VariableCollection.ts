import type { PluginDataEntry } from '../nodes/PluginDataEntry';

/** Variables that share their modes, such as light and dark. */
export interface VariableCollection {
  readonly id: string;
  readonly name: string;
  readonly modes: readonly VariableMode[];
  readonly defaultModeId: string;
  /** In the order in which they are shown. */
  readonly variableIds: readonly string[];
  /** The attribute that exported code sets to choose a mode. */
  readonly modeAttribute?: string;
  readonly pluginData?: readonly PluginDataEntry[];
  /** The identity in a library, like `version`. */
  readonly key?: string;
  readonly version?: string;
  /** What its file says beyond all this, for the way back. */
  readonly fileFields?: Readonly<Record<string, unknown>>;
}

export interface VariableMode {
  readonly modeId: string;
  readonly name: string;
  /** When exported code takes the mode. */
  readonly condition?: string;
  readonly sortPosition?: string;
}
