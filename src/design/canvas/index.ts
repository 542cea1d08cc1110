/*
 * `src/design/canvas/` lets hands work on it. `followPointers` (`pointer/`) has at most one `CanvasDrag` in the hand, which moves with the
 * pointer, then commits as one step or cancels; whatever interrupts it only calls that. `gripAt` says what the arrow takes hold of at a point, for
 * the press and for the cursor alike. Drags show what they do by `createGraphPreview`, take it back before each move, and do it once more for good
 * at the end. What can be typed on the canvas itself is a `CanvasField`, which the page shows.
 */

export { canBringBackVertex, redoNext, undoLast } from './drags/penSteps';
export { finishPath } from './drags/startPenDrag';
export type { CanvasField } from './fields/CanvasField';
export { creationParentAt } from './hits/containersAt';
export { followWheel } from './navigation/followWheel';
export { createHold } from './pointer/createHold';
export { isOnCanvas } from './pointer/followCanvasKeys';
export { followPointers } from './pointer/followPointers';
export { selectForMenu } from './pointer/selectForMenu';
