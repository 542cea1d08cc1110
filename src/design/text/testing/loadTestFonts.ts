/*
 * Puts font files from installed packages into the shared font manager and returns what is needed
 * to set text with them. The provider is looked up by CanvasKit instance. Repeated calls reuse it
 * and skip styles that are already loaded, so each test can call this without regard to the
 * others.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { CanvasKit } from 'canvaskit-wasm';
import { fontManager } from '../fonts/sharedFonts';
import type { TextContext } from '../paragraph/TextContext';

/** Loads the fonts that come with the studio, as tests without a server find them. */
export function loadTestFonts(drawing: CanvasKit): TextContext {
  const provider = fontManager.providerFor(drawing) ?? drawing.TypefaceFontProvider.Make();
  // Only a provider made just now is attached; one that the manager already has stays in place.
  if (!fontManager.providerFor(drawing)) fontManager.attachProvider(drawing, provider);
  for (const [family, style, path] of testFonts) {
    if (!fontManager.isStyleLoaded(family, style)) fontManager.markLoaded(family, style, readTestFont(path), 'bundled');
  }
  return { drawing, fontProvider: provider };
}

const testFonts = [
  ['Inter', 'Regular', 'inter/400Regular/Inter_400Regular.ttf'],
  ['Inter', 'Medium', 'inter/500Medium/Inter_500Medium.ttf'],
  ['Inter', 'SemiBold', 'inter/600SemiBold/Inter_600SemiBold.ttf'],
  ['Inter', 'Bold', 'inter/700Bold/Inter_700Bold.ttf'],
  ['Inter', 'ExtraBold', 'inter/800ExtraBold/Inter_800ExtraBold.ttf'],
  ['Noto Naskh Arabic', 'Regular', 'noto-naskh-arabic/400Regular/NotoNaskhArabic_400Regular.ttf'],
] as const;

/** One of the files in the packages of fonts. */
export function readTestFont(path: string): Uint8Array<ArrayBuffer> {
  // The copy has an ArrayBuffer of its own, which a Node Buffer doesn't promise, as it may be a
  // view into a larger one.
  return new Uint8Array(readFileSync(createRequire(import.meta.url).resolve(`@expo-google-fonts/${path}`)));
}
