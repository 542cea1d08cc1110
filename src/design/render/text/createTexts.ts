import { TextPreparation } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { sharedFontProvider } from './sharedFontProvider';

/** Measures the texts of designs that no canvas shows. Whoever has made it clears it. */
export async function createTexts(): Promise<TextPreparation> {
  const drawing = await loadDrawingLibrary();
  return new TextPreparation({ drawing, fontProvider: sharedFontProvider(drawing) });
}
