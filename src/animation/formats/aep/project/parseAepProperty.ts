/*
 * Builds the property tree by recursion: each group of chunks becomes a property, and the groups
 * in its contents become its children. The first chunk with a list type decides how the rest is
 * read: as an effect, a plain stream of numbers, or a stream wrapped in a path, gradient or text.
 * Effects then have their children replaced by defined parameters, and units are converted at the
 * end. Node count and depth are limited.
 */
import type { AepChunk } from '../container/AepChunk';
import { readRiffF64, readRiffI32, readRiffU16 } from '../container/binaryFields';
import { decodeAepText, readAepDisplayName } from '../container/decodeAepText';
import { failAep } from '../container/failAep';
import { findRiffChunk, findRiffList, findRiffLists, riffChunkData } from '../container/findRiffChunk';
import { supportedAfterEffectsEffects } from '../effects/convertAfterEffectsEffect';
import type { AepProperty } from './AepProjectData';
import { type AepReadState, addAepWarning } from './AepReadState';
import { defineParameters } from './defineParameters';
import { inStudioUnits } from './inStudioUnits';
import { type AepLayerTiming, parseAepKeyframes } from './parseAepKeyframes';
import { parseAepPath } from './parseAepPath';
import { type AepPropertyGroup, splitAepPropertyGroups } from './splitAepPropertyGroups';

/** A property with all that lies below it. */
export function parseAepProperty(
  { matchName, chunks }: AepPropertyGroup,
  timing: AepLayerTiming,
  state: AepReadState,
  depth = 0,
): AepProperty {
  // Counted before going deeper and over the whole file, so a huge tree stops while it is being
  // read.
  state.totals.properties += 1;
  if (state.totals.properties > mostProperties || depth > 64) failAep('Property tree limit exceeded.');

  const list = chunks.find(({ type }) => type !== undefined);
  const isEffect = list?.type === 'sspc';
  const parameterGroup = isEffect ? findRiffList(list.children, 'tdgp') : undefined;
  // An effect keeps its parameters in an inner group, other properties use their list, and one
  // without a list uses its own chunks.
  const contents = parameterGroup?.children ?? list?.children ?? chunks;
  const stream = list && streamOf(list, contents);
  const header = stream && riffChunkData(stream.children, 'tdb4');
  // Without this record a property counts as enabled and not hidden.
  const flags = riffChunkData(contents, 'tdsb');
  const record = riffChunkData(findRiffList(chunks, 'aRbs')?.children ?? [], 'aRbp');
  const property: AepProperty = {
    matchName,
    name: displayName(contents) || matchName,
    value: [],
    keys: [],
    children: [],
    enabled: !flags || (flags[3] & 1) !== 0,
    hidden: flags !== undefined && (flags[3] & 2) !== 0,
    spatial: header !== undefined && header.length >= 6 && (header[5] & 8) !== 0,
    ...(record && { record }),
  };
  // Only the name matters of what doesn't come over in any case: unknown effects, and parts of shapes that are switched off.
  if (isEffect && !supportedAfterEffectsEffects.has(matchName)) return property;
  // Leaving before the children are read also keeps their warnings out of the issues and their
  // number out of the total.
  if (!property.enabled && matchName.startsWith('ADBE Vector ')) return property;

  property.children = splitAepPropertyGroups(contents).map((group) =>
    parseAepProperty(group, timing, state, depth + 1),
  );
  if (isEffect) {
    if (!parameterGroup) failAep('Missing effect parameter group.');
    const parameters = defineParameters(matchName, list, property.children, state);
    // The parsed children were counted in their own calls, so just the difference is added: 5
    // parsed and 8 defined add 3.
    state.totals.properties += parameters.length - property.children.length;
    if (state.totals.properties > mostProperties) failAep('Effect parameter limit exceeded.');
    property.children = parameters;
  }
  // `streamOf` returns the list itself only for `tdbs`, so this comparison separates numeric
  // streams from those inside a path, text or gradient, whose keys are not read.
  if (stream) readStream(property, stream, stream === list ? timing : undefined, state);
  if (list?.type === 'om-s') readPath(property, list, state);
  if (list?.type === 'GCst')
    addAepWarning(state, 'gradient-encoding', 'After Effects gradient data requires conversion.', matchName);
  if (list?.type === 'btds')
    addAepWarning(state, 'text-document', 'After Effects text document requires its text engine.', matchName);
  // The early returns above skip this step without harm to numbers, since value and keys are still
  // empty there.
  return inStudioUnits(property, header);
}

const mostProperties = 50_000;

/** Where the value and the keys stand. */
function streamOf(list: AepChunk, contents: readonly AepChunk[]): AepChunk | undefined {
  // For this type the list is both the property's contents and its stream. Other types carry the
  // stream one level down or have none.
  if (list.type === 'tdbs') return list;
  return ['om-s', 'btds', 'GCst'].includes(list.type ?? '') ? findRiffList(contents, 'tdbs') : undefined;
}

function displayName(contents: readonly AepChunk[]): string {
  const name = readAepDisplayName(findRiffChunk(contents, 'tdsn') ?? findRiffList(contents, 'tdsn'));
  // After Effects shows its own name for the property where this one stands.
  return name === '-_0_/-' ? '' : name;
}

/** Without a `timing` the keys stay unread: those of a path, a gradient or a text hold no numbers. */
function readStream(
  property: AepProperty,
  stream: AepChunk,
  timing: AepLayerTiming | undefined,
  state: AepReadState,
): void {
  const { littleEndian } = state;
  const header = riffChunkData(stream.children, 'tdb4');
  // A missing or short header gives 0 dimensions: the value stays empty, and keys, if there are
  // some, match no layout and bring a warning.
  const dimensions = header && header.length >= 6 ? readRiffU16(header, 2, littleEndian) : 0;
  if (dimensions > 16) failAep('Property dimension limit exceeded.');
  property.value = readValue(riffChunkData(stream.children, 'cdat'), dimensions, littleEndian);
  if (timing) property.keys = parseAepKeyframes(stream, dimensions, property.spatial, timing, state);
  const expression = decodeAepText(riffChunkData(stream.children, 'Utf8'));
  // A header under 120 bytes can't hold the switch, so its expression counts as on.
  const isOff = header !== undefined && header.length >= 120 && (header[119] & 1) !== 0;
  if (!expression || isOff) return;
  property.expression = expression;
  const message = 'After Effects expression requires its runtime and is not evaluated.';
  addAepWarning(state, 'expression', message, property.matchName);
}

function readValue(data: Uint8Array | undefined, dimensions: number, littleEndian: boolean): number[] {
  if (!data?.length || !dimensions) return [];
  // Four bytes can't hold a double, so a lone value of that length is read as an integer.
  // Otherwise each dimension takes 8 bytes: three need 24, fewer fail, and further bytes are
  // ignored.
  if (data.length === 4 && dimensions === 1) return [readRiffI32(data, 0, littleEndian)];
  if (data.length < dimensions * 8) failAep('Truncated property value.');
  return Array.from({ length: dimensions }, (_, k) => readRiffF64(data, k * 8, littleEndian));
}

function readPath(property: AepProperty, list: AepChunk, state: AepReadState): void {
  // A single shape is a still outline. Several mean that the path is animated, which adds a
  // warning and leaves `path` unset; none leaves it unset silently.
  const records = findRiffLists(findRiffList(list.children, 'omks')?.children ?? [], 'shap');
  if (records.length === 1) property.path = parseAepPath(records[0], state);
  else if (records.length) {
    const message = 'Animated path geometry is retained in the original AEP, not converted to a static outline.';
    addAepWarning(state, 'animated-path', message, property.matchName);
  }
}
