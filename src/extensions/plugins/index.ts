import './texts';

export { applyPluginChanges } from './document/applyPluginChanges';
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
export {
  isFilledText,
  isPluginId,
  type PluginCommand,
  type PluginManifest,
  parsePluginManifest,
  pluginIdPattern,
} from './PluginManifest';
export { type PluginRun, runPluginCommand } from './sandbox/runPluginCommand';
