/*
 * Reads size, timing and background from fixed places in a composition's record, then hands its id
 * and timebase down to each layer for issues and key times. Zero sizes or divisors stop the read,
 * while non-square pixels merely add a warning.
 */
import { colorToHex } from '#basics';
import type { AepChunk } from '../container/AepChunk';
import { readRiffU16, readRiffU32 } from '../container/binaryFields';
import { failAep } from '../container/failAep';
import { findRiffLists, riffChunkData } from '../container/findRiffChunk';
import type { AepCompositionData } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { parseAepLayer } from './parseAepLayer';

/** A composition with its layers. */
export function parseAepComposition(
  item: AepChunk,
  { id, name }: { id: number; name: string },
  state: AepReadState,
): AepCompositionData {
  const { littleEndian } = state;
  const record = riffChunkData(item.children, 'cdta');
  if (!record || record.length < 160) return failAep('Invalid composition descriptor.');
  const half = (offset: number) => readRiffU16(record, offset, littleEndian);
  const number = (offset: number) => readRiffU32(record, offset, littleEndian);

  const durationDivisor = number(48);
  // A whole part and a fraction of 65,536: 29 and 63,570 give about 29.97.
  const fps = half(156) + half(158) / 65_536;
  if (!durationDivisor || !fps) failAep('Invalid composition timing.');
  const [timebase, width, height] = [number(8), half(140), half(142)];
  if (!width || !height || !timebase) failAep('Invalid composition dimensions or timebase.');

  // Comes after the check of the timebase, from which key times may take their divisor.
  const layers = findRiffLists(item.children, 'Layr').map((layer) => parseAepLayer(layer, { id, timebase }, state));
  if (number(144) !== number(148))
    state.issues.push({
      code: 'pixel-aspect',
      message: 'Composition uses non-square pixels.',
      severity: 'warning',
      compositionId: id,
    });
  // The end is exclusive, so this takes bytes 52 to 54; a byte of 51 becomes 0.2.
  const background = Array.from(record.subarray(52, 55), (byte) => byte / 255);
  return {
    id,
    name: name || `Composition ${id}`,
    width,
    height,
    fps,
    duration: number(44) / durationDivisor,
    background: colorToHex(background),
    timebase,
    layers,
  };
}
