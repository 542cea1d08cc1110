import type { ChromeImport } from '#platform';
import type { Studio } from '../Studio';

/** Takes a file that was picked in the host shell's own dialog, or shows why there is none. */
export function importFromChrome({ pages, imports }: Studio, picked: ChromeImport): void {
  if ('error' in picked) pages.notify(picked.error);
  else {
    const content = 'text' in picked ? picked.text : bytesFromBase64(picked.base64);
    imports.importProjectFile(new File([content], picked.filename));
  }
}

function bytesFromBase64(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
}
