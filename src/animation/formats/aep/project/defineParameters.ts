/*
 * Completes the parameters stored with one effect by those that it leaves unchanged, and attaches
 * to each the definition that belongs to its match name. Definitions are read into a map first;
 * the stored parameters then come first in the result, followed by the unchanged ones in the order
 * of the definitions.
 */
import type { AepChunk } from '../container/AepChunk';
import { decodeAepText } from '../container/decodeAepText';
import { failAep } from '../container/failAep';
import { findRiffList, riffChunkData } from '../container/findRiffChunk';
import type { AepParameterDefinition, AepProperty } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { aepParameterKind, readAepParamDefault } from './readAepParamDefault';
import { splitAepPropertyGroups } from './splitAepPropertyGroups';

/**
 * All parameters of an effect as the file defines them, which it does only once for all effects of a kind.
 * `stored` are those that it tells of this one; the others are as they were at the start.
 */
export function defineParameters(
  effectName: string,
  effect: AepChunk,
  stored: readonly AepProperty[],
  { effectDefinitions, littleEndian }: AepReadState,
): AepProperty[] {
  // An empty list of its own counts as none, so the effect falls back to the definitions found
  // elsewhere in the file. With neither, only the stored parameters come back, without
  // definitions.
  const own = findRiffList(effect.children, 'parT');
  const definitions = own?.children.length ? own : effectDefinitions.get(effectName);
  // Groups that are no parameters to convert are dropped before reading, because readDefinition
  // insists on a descriptor. The rest are all read, including those of stored parameters.
  const defined = new Map(
    splitAepPropertyGroups(definitions?.children ?? [])
      .filter(({ matchName }) => matchName !== 'ADBE Effect Built In Params' && !matchName.endsWith('-0000'))
      .map(({ matchName, chunks }) => [matchName, readDefinition(chunks, littleEndian)]),
  );
  const names = new Set(stored.map(({ matchName }) => matchName));
  // Leaving out the stored names keeps a parameter from appearing twice, once changed and once
  // with its default.
  const unchanged = [...defined].filter(([matchName]) => !names.has(matchName));
  return [
    ...stored.map((parameter) => withDefinition(parameter, defined.get(parameter.matchName))),
    ...unchanged.map(([matchName, definition]) => {
      const { name, value, kind } = definition;
      // There is no stored property to tell whether the value is a point, so the definition's kind
      // decides; inSourcePixels relies on it for scaling.
      const plain = { keys: [], children: [], enabled: true, hidden: false, spatial: kind === 'point' };
      return { matchName, name, value, definition, ...plain };
    }),
  ];
}

function readDefinition(chunks: readonly AepChunk[], littleEndian: boolean): AepParameterDefinition {
  const bytes = riffChunkData(chunks, 'pard') ?? failAep('Missing effect parameter descriptor.');
  const record = riffChunkData(chunks, 'aRbp');
  return {
    name: decodeAepText(bytes.subarray(16, 48)),
    kind: aepParameterKind(bytes),
    value: readAepParamDefault(bytes, littleEndian),
    ...(record && { record }),
  };
}

/**
 * A stored parameter that the file doesn't define passes through as it is, without a `definition`
 * key.
 */
function withDefinition(parameter: AepProperty, definition: AepParameterDefinition | undefined): AepProperty {
  return definition ? { ...parameter, definition } : parameter;
}
