export { clamp } from './clamp';
export type { EditPhase } from './EditPhase';
export type { FillEditEvent, LayerFill } from './gradients/FillEditEvent';
export { applyLookRecipe, type RecipeTiming } from './looks/applyLookRecipe';
export { lookRecipes } from './looks/lookRecipes';
export { numberText } from './numbers/numberText';
export { layerColor } from './rows/layerColor';
export type { TimelineViewState } from './TimelineViewState';
