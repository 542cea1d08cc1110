export { editorText } from './editorTexts';

// Agreed names that nobody calls here: others may rely on them.
export { loadDesignEditorTranslation } from './loadDesignEditorTranslation';
