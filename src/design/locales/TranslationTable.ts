import type { EditorTexts } from './editorTexts';

/** The texts of the design canvas in another language than English. What a table lacks shows in English. */
export interface TranslationTable {
  readonly editor?: Partial<EditorTexts>;
}
