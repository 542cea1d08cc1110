import './texts';

export { type AgePolicy, ageGroups, ageLine, checkAgeAllowed, defaultAgePolicy, parseAgePolicy } from './age/AgePolicy';
export { ageGateTexts } from './age/ageGateTexts';
export type { RequestAge } from './age/useAgeConsent';
export { applyPluginChanges } from './document/applyPluginChanges';
export { savePluginFile } from './files/savePluginFile';
export { isPluginPublicationId } from './isPluginPublicationId';
export { builtInPlugins } from './library/builtInPlugins';
export { createDeviceLibrary, type DeviceLibrary } from './library/createDeviceLibrary';
export {
  allPlugins,
  installPlugin,
  type PluginLibrary,
  readPluginLibrary,
  removePlugin,
  setPluginSaved,
} from './library/PluginLibrary';
export { pluginTexts } from './library/pluginTexts';
export {
  isFilledText,
  isPluginId,
  type PluginCommand,
  type PluginManifest,
  parsePluginManifest,
  pluginIdPattern,
} from './PluginManifest';
export { readProvenanceRecords, recordProvenance } from './provenance/ProvenanceRecord';
export { agePolicyOf, getPluginAgePolicy } from './provenance/verifyProvenance';
export { type PluginRun, runPluginCommand } from './sandbox/runPluginCommand';
export { type FieldRules, wrongField } from './wrongField';
