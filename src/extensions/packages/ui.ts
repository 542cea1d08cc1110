import './texts';

export { CommunityPackages } from './catalogue/CommunityPackages';
export { PluginLibraryScreen } from './library/PluginLibraryScreen';
export { PackagePublishForm } from './publishing/PackagePublishForm';
