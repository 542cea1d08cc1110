/*
 * Builds plain properties, without keys or children, for the parameters that an effect doesn't
 * store. The caller gets only these and has to join them with the stored ones itself.
 */
import type { AepChunk } from '../container/AepChunk';
import { decodeAepText } from '../container/decodeAepText';
import { failAep } from '../container/failAep';
import { findRiffList, riffChunkData } from '../container/findRiffChunk';
import type { AepProperty } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { isPointParameter, readAepParamDefault } from './readAepParamDefault';
import { splitAepPropertyGroups } from './splitAepPropertyGroups';

/** The parameters that an effect leaves at their defaults, which files store only once for all effects of a kind. */
export function parameterDefaults(
  effectName: string,
  effect: AepChunk,
  stored: readonly AepProperty[],
  { effectDefinitions, littleEndian }: AepReadState,
): AepProperty[] {
  // An empty list of its own counts as none, and the definitions found for the effect's name take
  // its place. If there are none either, the result is empty.
  const own = findRiffList(effect.children, 'parT');
  const definitions = own?.children.length ? own : effectDefinitions.get(effectName);
  // The built-in group is listed as if it were stored, so that one test drops both.
  const known = new Set(['ADBE Effect Built In Params', ...stored.map(({ matchName }) => matchName)]);
  return splitAepPropertyGroups(definitions?.children ?? [])
    .filter(({ matchName }) => !known.has(matchName) && !matchName.endsWith('-0000'))
    .map(({ matchName, chunks }) => {
      // Only reached for parameters that aren't stored, so a stored one may lack its descriptor
      // without failing here.
      const definition = riffChunkData(chunks, 'pard') ?? failAep('Missing effect parameter descriptor.');
      return {
        matchName,
        value: readAepParamDefault(definition, littleEndian),
        name: decodeAepText(definition.subarray(16, 48)),
        keys: [],
        children: [],
        enabled: true,
        hidden: false,
        spatial: isPointParameter(definition),
      };
    });
}
