/** A plugin, or a pack of shapes and presets. */
export type PackageKind = 'extension' | 'addon';
