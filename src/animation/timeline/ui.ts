import './texts';

export { EffectsPanel } from './effects/EffectsPanel';
export type { EffectsPanelOwner } from './effects/EffectsPanelOwner';
export { LayerSelect } from './effects/LayerSelect';
export type { FillOwner } from './gradients/createFillEdits';
export { GradientEditor } from './gradients/GradientEditor';
export { JellySlider } from './numbers/JellySlider';
export { LiveNumberField, NotedSteps } from './numbers/LiveNumberField';
export type { LayerAction, TimelineCollaboration, TimelineOperations, TimelineOwner } from './panel/TimelineOwner';
export { TimelinePanel } from './panel/TimelinePanel';
