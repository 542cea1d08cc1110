export { canvasPointer } from './canvasPointer';
export { createTestEditor } from './createTestEditor';
export { keyedProject } from './keyedProject';
export { testRooms } from './testRooms';
export { checkEditor } from './walk/checkEditor';
export { takeStep } from './walk/takeStep';
export type { Walker } from './walk/Walker';
