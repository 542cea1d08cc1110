import type { AepChunk } from '../container/AepChunk';
import { decodeAepText } from '../container/decodeAepText';
import { findRiffList } from '../container/findRiffChunk';
import { supportedAfterEffectsEffects } from '../effects/convertAfterEffectsEffect';

/** The list of parameter definitions of each supported effect, by match name. Where a file defines an effect twice, the first counts. */
export function findEffectDefinitions(...places: (readonly AepChunk[])[]): Map<string, AepChunk> {
  const found = new Map<string, AepChunk>();

  function search(chunks: readonly AepChunk[]): void {
    let name = '';
    for (const chunk of chunks) {
      if (chunk.tag === 'tdmn') name = decodeAepText(chunk.data);
      if (chunk.type !== 'sspc') search(chunk.children);
      else {
        const definitions = findRiffList(chunk.children, 'parT');
        if (definitions?.children.length && supportedAfterEffectsEffects.has(name) && !found.has(name))
          found.set(name, definitions);
      }
    }
  }

  for (const chunks of places) search(chunks);
  return found;
}
