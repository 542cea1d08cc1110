export type { EditPhase } from './EditPhase';
export type { FillEditEvent, LayerFill } from './gradients/FillEditEvent';
export { keyNear } from './keys/keyNear';
export { pairedKeys } from './keys/pairedKeys';
export { applyLookRecipe } from './looks/applyLookRecipe';
export { lookRecipes } from './looks/lookRecipes';
export type { PropertyValues } from './pad/padValues';
export type { KeyframeMode, LayerTimePart } from './panel/TimelineOwner';
export type { TimeSource } from './panel/TimeSource';
export { propertyLabel, propertyLabels } from './properties/propertyLabels';
export { propertyRanges } from './properties/propertyRanges';
export { colorOnPanel, layerColor } from './rows/layerColor';
export type { TimelineViewState } from './TimelineViewState';
export type { TrackStep } from './TrackStep';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { timelinePropertyGroups } from './properties/timelinePropertyGroups';
