import { fontManager, loadLayoutEngine } from '#design/text';

/** Readies what places and texts of a design need. Fonts come from the device and the studio, never from elsewhere. */
export async function prepareTexts(): Promise<void> {
  fontManager.setBundledFontLocator((file) => `./design-assets/${file}`);
  fontManager.setOnlineFontProviders({});
  fontManager.setWebFontFetch(() => Promise.reject(new Error('Remote fonts are disabled')));
  // Names on the canvas are written in it, and texts whose own font is missing.
  await Promise.all([loadLayoutEngine(), fontManager.loadFont('Inter')]);
}
