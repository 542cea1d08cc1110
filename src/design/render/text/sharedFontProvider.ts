import type { CanvasKit, TypefaceFontProvider } from 'canvaskit-wasm';
import { fontManager } from '#design/text';
import { onDrawingLibraryBroken } from '#platform/drawing';

/** The fonts that have been loaded, for all who draw with the library. They stay for as long as it does. */
export function sharedFontProvider(drawing: CanvasKit): TypefaceFontProvider {
  const known = fontManager.providerFor(drawing);
  if (known) return known;
  const provider = drawing.TypefaceFontProvider.Make();
  fontManager.attachProvider(drawing, provider);
  const end = onDrawingLibraryBroken((broken) => {
    if (broken !== drawing) return;
    fontManager.detachProvider(provider);
    end();
  });
  return provider;
}
