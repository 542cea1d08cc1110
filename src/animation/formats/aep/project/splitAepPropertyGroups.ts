import type { AepChunk } from '../container/AepChunk';
import { decodeAepText } from '../container/decodeAepText';

export interface AepPropertyGroup {
  matchName: string;
  chunks: AepChunk[];
}

/** Each name in a list of chunks begins a property, to which the chunks up to the next name belong. */
export function splitAepPropertyGroups(chunks: readonly AepChunk[]): AepPropertyGroup[] {
  const groups: AepPropertyGroup[] = [];
  let open: AepPropertyGroup | undefined;
  for (const chunk of chunks) {
    if (chunk.tag !== 'tdmn') open?.chunks.push(chunk);
    else {
      const matchName = decodeAepText(chunk.data);
      open = matchName === 'ADBE Group End' ? undefined : { matchName, chunks: [] };
      if (open) groups.push(open);
    }
  }
  return groups;
}
