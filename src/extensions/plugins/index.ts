import './texts';

export { type AgePolicy, ageGroups, ageLine, checkAgeAllowed, defaultAgePolicy, parseAgePolicy } from './age/AgePolicy';
export { ageGateTexts } from './age/ageGateTexts';
export type { RequestAge } from './age/useAgeConsent';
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
export { isFilledText, isPluginId, type PluginManifest, parsePluginManifest } from './PluginManifest';
export { readProvenanceRecords, recordProvenance } from './provenance/ProvenanceRecord';
export { agePolicyOf, getPluginAgePolicy } from './provenance/verifyProvenance';
export { type FieldRules, wrongField } from './wrongField';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { applyPluginChanges } from './document/applyPluginChanges';
export { type PluginCommand, pluginIdPattern } from './PluginManifest';
export { runPluginCommand } from './sandbox/runPluginCommand';
