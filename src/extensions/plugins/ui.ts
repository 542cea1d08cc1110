import './texts';

export { useAgeConsent } from './age/useAgeConsent';
export { PackageCard } from './cards/PackageCard';
export { ImportPluginButton } from './files/ImportPluginButton';
export { useLibrary } from './library/useLibrary';
export { PluginsPanel } from './panel/PluginsPanel';
