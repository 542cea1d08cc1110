import type { CanvasKit } from 'canvaskit-wasm';
import { endOnTrap } from './endOnTrap';

/**
 * The library that draws designs, shapes their text, and cuts and outlines paths, loaded once for the whole page, and once more after it broke.
 */
export function loadDrawingLibrary(): Promise<CanvasKit> {
  if (library) return library;
  const loading = startLibrary().then(
    (loaded) => {
      endOnTrap(loaded, () => {
        if (library !== loading) return;
        library = undefined;
        for (const listener of [...listeners]) listener(loaded);
      });
      return loaded;
    },
    (error) => {
      library = undefined;
      throw error;
    },
  );
  library = loading;
  return loading;
}

let library: Promise<CanvasKit> | undefined;

/** Tells of a library that broke; whoever holds something of it needs a new one. Answers with how to stop listening. */
export function onDrawingLibraryBroken(listener: (broken: CanvasKit) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

const listeners = new Set<(broken: CanvasKit) => void>();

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
