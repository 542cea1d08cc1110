import './texts';

export { AnimationEditor } from './screen/AnimationEditor';
export { Stage } from './stage/Stage';
export { EditorProvider } from './useEditor';
