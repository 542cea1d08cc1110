import { fontManager, loadLayoutEngine } from '#design/text';

/** Readies what places and texts of a design need. Fonts come from the device and the studio, never from elsewhere. */
export async function prepareTexts(): Promise<void> {
  fontManager.setFallbackUserAgent(navigator.userAgent);
  fontManager.setBundledFontLocator((file) => `./design-assets/${file}`);
  fontManager.setOnlineFontProviders({});
  fontManager.setWebFontFetch(() => Promise.reject(new Error('Remote fonts are disabled')));
  // What couldn't be fetched is fetched then.
  addEventListener('online', fontManager.forgetFamilyFaces);
  // Names and values on the canvas are written in these, and texts whose own font is missing.
  const fonts = ['Regular', 'SemiBold'].map((style) => fontManager.loadFont('Inter', style));
  await Promise.all([loadLayoutEngine(), ...fonts, readAllowedFonts()]);
}

/** Whoever has let the studio read the device's fonts before isn't asked again. */
async function readAllowedFonts(): Promise<void> {
  if (fontManager.localAccessState() !== 'prompt') return;
  try {
    const { state } = await navigator.permissions.query({ name: 'local-fonts' as PermissionName });
    if (state === 'granted') await fontManager.requestLocalFontAccess();
  } catch {
    // This browser never shows them.
  }
}
