import './texts';

export { PluginPicker } from './picker/PluginPicker';
