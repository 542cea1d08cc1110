import './texts';

export { addonCatalog, disableAddonPack, installAddonPack, removeAddonPack, setAddonSaved } from './AddonLibrary';
export { type AddonPack, largestAddonFile, parseAddonPack } from './AddonPack';
export { userAuthor } from './addonShapeLayer';
export { builtInAddonPacks } from './builtInAddonPacks';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { installedAddonPacks } from './AddonLibrary';
export type { AddonEffectPreset, AddonShape } from './AddonPack';
export { addonShapeLayer, createUserAddon } from './addonShapeLayer';
