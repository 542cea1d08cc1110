import './texts';

export { Stage } from './canvas/stage/Stage';
export { AnimationEditor } from './screen/AnimationEditor';
export { EditorProvider } from './useEditor';
