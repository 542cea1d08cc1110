/*
 * `src/animation/timeline/` knows no editor: a `TimelineOwner` has what there is to show in a store, and the operations that the timeline asks
 * for. Its graphs, the editor of a fill and the effects panel have such owners, too. Whatever was opened on a layer is open until something else
 * is selected: `createTimelineStore` works that out from the owner's selection, and nothing has to be closed. `followOwner.ts` only answers what
 * the owner asks for, such as an effect to be shown.
 *
 * Components read the slice that they show: of the owner with `useOwner`, of what only the timeline knows with `useTimeline`. A line gets no layer
 * but what it shows of one (`LayerLook`, `ShownProperty`), so a key that is dragged draws its own line alone.
 *
 * Time comes as a `TimeSource` and not as a value: `createMovers` writes the place of tracks and playhead straight to their elements, and
 * components that show something of the moment read it with `useAtTime`, which draws them again only when their answer changes. A finger drags a
 * key only after a tap has chosen it; until then its press belongs to the tracks, which scroll and zoom.
 */

export type { EditPhase } from './EditPhase';
export { otherWords } from './effects/catalogue/otherWords';
export { colorAlpha, colorWithAlpha } from './gradients/colorAlpha';
export type { FillEditEvent, FillType, LayerFill } from './gradients/FillEditEvent';
export { fillOfType, fillTypeOf } from './gradients/fillOfType';
export { gradientMatrixOnLayer } from './gradients/gradientMatrixOnLayer';
export { keyButtonStop } from './keys/keyButtonStop';
export { keyNear, keysBeside } from './keys/keyNear';
export { keySwitch } from './keys/keySwitch';
export { keysTogether, meantKeys } from './keys/meantKeys';
export { applyLookRecipe } from './looks/applyLookRecipe';
export { lookRecipes } from './looks/lookRecipes';
export { countFromFirst } from './numbers/countFromFirst';
export type { PropertyValues } from './pad/padValues';
export type { KeyframeMode, LayerTimePart } from './panel/TimelineOwner';
export type { TimeSource } from './panel/TimeSource';
export { propertyLabel, propertyLabels } from './properties/propertyLabels';
export { propertyRanges } from './properties/propertyRanges';
export { propertyScale } from './properties/propertyUnits';
export { shownProperties } from './properties/shownProperties';
export { colorOnPanel, layerColor } from './rows/layerColor';
export type { TimelineViewState } from './TimelineViewState';
export type { TrackStep } from './TrackStep';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { timelinePropertyGroups } from './properties/timelinePropertyGroups';
