/*
 * Turns a property's table of fixed-size records into keys in composition time. The table is
 * checked against its stated size first, then a divisor for times and a reader for values are
 * chosen once and applied to each record. The record size, the dimensions and the spatial flag
 * together choose the reader. Keys come out sorted, with no two at the same time.
 */
import type { AepChunk } from '../container/AepChunk';
import { readRiffF64, readRiffI32, readRiffU32, readUnsetF64 } from '../container/binaryFields';
import { failAep } from '../container/failAep';
import { riffChunkData } from '../container/findRiffChunk';
import type { AepEase, AepInterpolation, AepKeyframe } from './AepProjectData';
import { type AepReadState, addAepWarning } from './AepReadState';
import { readAepTable } from './readAepTable';

/** Places a layer's keys in its composition. */
export interface AepLayerTiming {
  /**
   * Added after stretching, so a key stored at 0 falls exactly here.
   */
  start: number;
  /**
   * Factor from layer time to composition time; negative when the layer runs backwards. It must
   * not be 0, which would put every key at the same time.
   */
  stretch: number;
  /** Units of the composition's time in a second. */
  timebase: number;
}

/** The keys of a property, by time. */
export function parseAepKeyframes(
  stream: AepChunk,
  dimensions: number,
  spatial: boolean,
  timing: AepLayerTiming,
  state: AepReadState,
): AepKeyframe[] {
  const { littleEndian, totals } = state;
  const table = readAepTable(stream.children, littleEndian, 'Invalid keyframe list header.');
  if (!table) return [];
  const { count, recordSize, data } = table;
  // Bytes 0 to 7 of each record are read whatever its layout, hence the minimum. Absent data has
  // an undefined length that equals no product, so past this check `data` exists and holds every
  // record.
  if (recordSize < 8 || count > mostKeys || data?.length !== count * recordSize)
    return failAep('Invalid or truncated keyframe records.');
  // The total is shared by the whole file: two properties with 60,000 keys each pass the check
  // above but fail here.
  totals.keys += count;
  if (totals.keys > mostKeys) failAep('Keyframe limit exceeded.');

  const divisor = keyTimeDivisor(stream, timing, littleEndian);
  const layout = layoutOf(recordSize, dimensions, spatial);
  // Not a failure: such keys keep their time and interpolation, with empty values and eases.
  // Warning here gives one issue for the property instead of one for each key.
  if (!layout)
    addAepWarning(
      state,
      'unsupported-keyframe-record',
      `Keyframe record ${recordSize} bytes is not a supported numeric stream.`,
    );
  const keys = Array.from({ length: count }, (_, k): AepKeyframe => {
    const record = data.subarray(k * recordSize, (k + 1) * recordSize);
    // With a start of 2, a divisor of 600 and a stretch of 2, a stored time of 300 gives 2 + 300 /
    // 600 * 2 = 3.
    const key: AepKeyframe = {
      time: timing.start + (readRiffI32(record, 0, littleEndian) / divisor) * timing.stretch,
      inInterpolation: interpolationOf(record[4]),
      outInterpolation: interpolationOf(record[5]),
      roving: (record[7] & 32) !== 0,
      ...(layout?.(record, littleEndian) ?? { value: [], inEase: [], outEase: [] }),
    };
    return timing.stretch < 0 ? withSwappedSides(key) : key;
  });
  // Needed even for records stored in order, since a negative stretch reverses them. It also
  // brings equal times side by side, which the next check relies on.
  keys.sort((a, b) => a.time - b.time);
  if (keys.some(({ time }, k) => time === keys[k - 1]?.time)) failAep('Duplicate keyframe times.');
  return keys;
}

const mostKeys = 100_000;

function keyTimeDivisor(stream: AepChunk, { stretch, timebase }: AepLayerTiming, littleEndian: boolean): number {
  const header = riffChunkData(stream.children, 'tdb4');
  const stored = header && header.length >= 16 ? readRiffU32(header, 12, littleEndian) : 0;
  if (stored) return stored;
  // Used when the stream stores no divisor. The stretch counts by its size and as at least 1: a
  // timebase of 600 gives 1,200 for a stretch of -2, but still 600 for 0.5.
  const wholeStretch = Math.max(1, Math.round(Math.abs(stretch) * 65_536) / 65_536);
  const divisor = Math.min(115_200, timebase * wholeStretch);
  return divisor > 0 ? divisor : failAep('Invalid keyframe timebase.');
}

function interpolationOf(byte: number): AepInterpolation {
  return interpolations[byte] ?? failAep('Unknown keyframe interpolation.');
}

const interpolations: Record<number, AepInterpolation> = { 1: 'linear', 2: 'bezier', 3: 'hold' };

type KeyValues = Pick<AepKeyframe, 'value' | 'inEase' | 'outEase' | 'spatialIn' | 'spatialOut'>;

type RecordReader = (record: Uint8Array, littleEndian: boolean) => KeyValues;

/** How records of this size store the value; nothing for those that hold no numbers. */
function layoutOf(recordSize: number, dimensions: number, spatial: boolean): RecordReader | undefined {
  const few = dimensions >= 1 && dimensions <= 3;
  // In three dimensions this layout and the next both take 128 bytes (56 + 24 * 3 and 8 + 40 * 3),
  // so size can't tell them apart and the spatial one has to be tried first.
  if (spatial && dimensions > 1 && few && recordSize === 56 + 24 * dimensions)
    return (record, littleEndian) => ({
      ...sharedEase(record, littleEndian),
      value: floatsAt(record, 56, dimensions, littleEndian),
      spatialIn: floatsAt(record, 56 + 8 * dimensions, dimensions, littleEndian),
      spatialOut: floatsAt(record, 56 + 16 * dimensions, dimensions, littleEndian),
    });
  if (few && recordSize === 8 + 40 * dimensions)
    return (record, littleEndian) => {
      // Five runs of numbers follow the first 8 bytes: values, speeds in, influences in, speeds
      // out, influences out. With two dimensions they start at 8, 24, 40, 56 and 72.
      const [inSpeeds, inInfluences, outSpeeds, outInfluences] = [1, 2, 3, 4].map((k) =>
        easesAt(record, 8 + 8 * k * dimensions, dimensions, littleEndian),
      );
      return {
        value: floatsAt(record, 8, dimensions, littleEndian),
        inEase: easesOf(inSpeeds, inInfluences),
        outEase: easesOf(outSpeeds, outInfluences),
      };
    };
  // Four values fill bytes 56 to 87; the other 64 bytes of the record aren't read.
  if (dimensions === 4 && recordSize === 152)
    return (record, littleEndian) => ({
      ...sharedEase(record, littleEndian),
      value: floatsAt(record, 56, 4, littleEndian),
    });
  return undefined;
}

/**
 * One ease serves the whole value here, from bytes 24 to 55, so each list has a single entry
 * whatever the dimensions. The layout with separate runs gives one entry for each dimension.
 */
function sharedEase(record: Uint8Array, littleEndian: boolean): Pick<KeyValues, 'inEase' | 'outEase'> {
  const [inSpeed, inInfluence, outSpeed, outInfluence] = easesAt(record, 24, 4, littleEndian);
  return {
    inEase: [{ speed: inSpeed, influence: inInfluence }],
    outEase: [{ speed: outSpeed, influence: outInfluence }],
  };
}

function easesOf(speeds: number[], influences: number[]): AepEase[] {
  return speeds.map((speed, k) => ({ speed, influence: influences[k] }));
}

function floatsAt(
  record: Uint8Array,
  offset: number,
  count: number,
  littleEndian: boolean,
  read = readRiffF64,
): number[] {
  return Array.from({ length: count }, (_, k) => read(record, offset + 8 * k, littleEndian));
}

/** Speeds and influences. After Effects sets them only where a key is eased. */
const easesAt: typeof floatsAt = (record, offset, count, littleEndian) =>
  floatsAt(record, offset, count, littleEndian, readUnsetF64);

/** In time that runs backwards, a key is entered on the side where it was left. */
function withSwappedSides(key: AepKeyframe): AepKeyframe {
  // Tangents change sides only as a pair, so a key without them doesn't gain empty fields.
  const { spatialIn, spatialOut } = key;
  return {
    ...key,
    inInterpolation: key.outInterpolation,
    outInterpolation: key.inInterpolation,
    inEase: key.outEase,
    outEase: key.inEase,
    ...(spatialIn && spatialOut && { spatialIn: spatialOut, spatialOut: spatialIn }),
  };
}
