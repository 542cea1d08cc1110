export { keyedProject } from './keyedProject';
export { type Chance, createChance } from './walk/Chance';
export { checkEditor } from './walk/checkEditor';
export { checkUndo } from './walk/checkUndo';
export { takeStep } from './walk/takeStep';
export type { Walker } from './walk/Walker';
