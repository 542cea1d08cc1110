export { editorText } from './editorTexts';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { loadDesignEditorTranslation } from './loadDesignEditorTranslation';
