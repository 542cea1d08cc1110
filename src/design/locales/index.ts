export { editorText } from './editorTexts';
