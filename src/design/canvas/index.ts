export { finishPath, takeBackVertex } from './drags/startPenDrag';
export type { CanvasField } from './fields/CanvasField';
export { creationParentAt } from './hits/containersAt';
export { followWheel } from './navigation/followWheel';
export { createHold } from './pointer/createHold';
export { isOnCanvas } from './pointer/followCanvasKeys';
export { followPointers } from './pointer/followPointers';
export { selectForMenu } from './pointer/selectForMenu';
