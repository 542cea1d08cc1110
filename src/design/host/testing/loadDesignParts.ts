import { createDesignBytes, parseDesignBytes } from '#design/formats';
import { loadDrawingLibrary } from '#platform/drawing';
import { prepareTexts } from '../shell/prepareTexts';

/** Loads all that the first design needs. On a busy machine that takes longer than a test may. */
export async function loadDesignParts(): Promise<void> {
  await Promise.all([prepareTexts(), loadDrawingLibrary(), parseDesignBytes(await createDesignBytes())]);
}
