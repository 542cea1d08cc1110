import { readStoredText } from '#platform';
import { loadEditorTexts } from './loadEditorTexts';
import { type DesignEditorLocale, isDesignEditorLocale, pickDesignEditorLocale } from './pickDesignEditorLocale';

/** What stands on the design canvas itself, in English. */
export const editorBase = {
  toolOptions: '{tool} options',
  removeGradientStop: 'Remove gradient stop',
  cornerRadius: 'Radius',
  pointCount: 'Count',
  starRatio: 'Ratio',
  showUI: 'Show UI ({shortcut})',
  previewing: 'Previewing',
  startPreview: 'Preview ({shortcut})',
  resetPreview: 'Reset',
  leavePreview: 'Leave preview ({shortcut})',
};

export type EditorTexts = Readonly<Record<keyof typeof editorBase, string>>;

/** Reads the canvas's texts in one language, with values for the names in braces. They are English until the language has come, and stay so when it can't. */
export function createEditorTexts(findLocale: () => DesignEditorLocale, load = loadEditorTexts) {
  let texts: EditorTexts = editorBase;
  let isAsked = false;

  async function translate(): Promise<void> {
    try {
      texts = { ...editorBase, ...(await load(findLocale())) };
    } catch (failure) {
      console.warn('The texts of the design canvas stay English', failure);
    }
  }

  return (key: keyof EditorTexts, values: Readonly<Record<string, string>> = {}): string => {
    if (!isAsked) void translate();
    isAsked = true;
    return texts[key].replace(/\{(\w+)\}/g, (hole, name: string) => values[name] ?? hole);
  };
}

/** In the language of the browser, unless another one was chosen for designs. */
export const editorText = createEditorTexts(() => {
  const chosen = readStoredText('quire-field-locale');
  if (isDesignEditorLocale(chosen)) return chosen;
  const { languages = [], language = 'en' } = globalThis.navigator ?? {};
  return pickDesignEditorLocale(languages.length ? languages : [language]);
});
