import '../texts';

export { PropertiesPanel } from '../inspector/PropertiesPanel';
export { LayersPanel } from '../layers/LayersPanel';
export type { DesignShell } from '../shell/createDesignShell';
