import './texts';

export {
  addonCatalog,
  disableAddonPack,
  installAddonPack,
  installedAddonPacks,
  removeAddonPack,
  setAddonSaved,
} from './AddonLibrary';
export { type AddonEffectPreset, type AddonPack, type AddonShape, parseAddonPack } from './AddonPack';
export { addonShapeLayer, createUserAddon, userAuthor } from './addonShapeLayer';
export { builtInAddonPacks } from './builtInAddonPacks';
