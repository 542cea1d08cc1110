export { canvasPointer } from './canvasPointer';
export { createTestEditor } from './createTestEditor';
export { keyedProject } from './keyedProject';
export { testRooms } from './testRooms';
export { checkEditor } from './walk/checkEditor';
export { clipboardActs } from './walk/clipboardActs';
export { takeStep } from './walk/takeStep';
export type { Walker } from './walk/Walker';
