import type { CanvasKit } from 'canvaskit-wasm';

/** The library that draws designs, shapes their text, and cuts and outlines paths, loaded once for the whole page. */
export function loadDrawingLibrary(): Promise<CanvasKit> {
  library ??= startLibrary().catch((error) => {
    library = undefined;
    throw error;
  });
  return library;
}

let library: Promise<CanvasKit> | undefined;

async function startLibrary(): Promise<CanvasKit> {
  // Its smaller build writes neither JPEG nor WEBP.
  const { default: start } = await import('canvaskit-wasm/full');
  // In Node the library finds its other file by itself.
  if (import.meta.env.SSR) return start();
  const { default: wasmUrl } = await import('canvaskit-wasm/bin/full/canvaskit.wasm?url');
  // What the library can't load it only tells those who build it, and throws it into the page as well. Now it finds the file in the browser's cache.
  const answer = await fetch(wasmUrl);
  if (!answer.ok) throw new TypeError('Failed to fetch');
  await answer.arrayBuffer();
  return start({ locateFile: () => wasmUrl });
}
