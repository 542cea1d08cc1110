/*
 * A plugin is a script from somebody unknown, so it never runs in the page. `runPluginCommand` builds a frame with an origin of its own for every
 * run, and a worker in it; what the script asks for comes as messages, is done on a copy and passes the same checks as a project's file. Only when
 * the run has ended well does the editor get the layers, as one edit.
 *
 * A file may bring more into a project than this studio knows, perhaps from a later version: that stays with the user, and `inStrictForm` leaves
 * it out of all that goes to plugins, the assistant, shared projects and the community. Where an error's cause is a text, it names the place, and
 * `failureMessage` tells it along, for those who write plugins, packs and kits by hand.
 *
 * Before each run `verifyProvenance` (`src/extensions/plugins/provenance/`) compares a plugin from the community with the digest of what its
 * server publishes now. `public/downloads/` has the guides for those who write plugins and packs; the tests run what stands in them.
 */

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
export { pluginFrameScript } from './sandbox/buildPluginSandboxPage';
export { type FieldRules, wrongField } from './wrongField';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { applyPluginChanges } from './document/applyPluginChanges';
export { type PluginCommand, pluginIdPattern } from './PluginManifest';
export { runPluginCommand } from './sandbox/runPluginCommand';
