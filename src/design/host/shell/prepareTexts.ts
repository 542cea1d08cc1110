import { fontManager, loadLayoutEngine } from '#design/text';

/** Readies what places and texts of a design need. Fonts come from the device and the studio, never from elsewhere. */
export async function prepareTexts(): Promise<void> {
  fontManager.setFallbackUserAgent(navigator.userAgent);
  fontManager.setBundledFontLocator((file) => `./design-assets/${file}`);
  fontManager.setOnlineFontProviders({});
  fontManager.setWebFontFetch(() => Promise.reject(new Error('Remote fonts are disabled')));
  // What couldn't be fetched is fetched then.
  addEventListener('online', fontManager.forgetFamilyFaces);
  await Promise.all([loadLayoutEngine(), loadMainFonts(), readAllowedFonts()]);
}

let retry: ReturnType<typeof setTimeout> | undefined;

/** Names and values on the canvas are written in these, and texts whose own font is missing. Without them, none of that would show. */
async function loadMainFonts(): Promise<void> {
  const files = await Promise.all(['Regular', 'SemiBold'].map((style) => fontManager.loadFont('Inter', style)));
  const isLate = retry !== undefined;
  clearTimeout(retry);
  retry = files.includes(null) ? setTimeout(loadMainFonts, 5000) : undefined;
  if (isLate && !retry) fontManager.forgetFamilyFaces();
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
