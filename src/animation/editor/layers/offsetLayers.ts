/*
 * Adds one vector to the coordinates and position keys of layers, building new objects and
 * clamping each sum, so a large shift stops at the limit of the range.
 */
import type { Layer, Track } from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import { clamp, type Vector } from '#basics';

/** The layers moved as a whole: keys of a position move along. */
export function offsetLayers(layers: readonly Layer[], [dx, dy]: Vector): Layer[] {
  return layers.map((layer) => {
    const { x, y } = layer.tracks;
    // Spreading an undefined track adds nothing, so a layer without x keys gets no x entry.
    const tracks = { ...layer.tracks, ...(x && { x: offsetTrack(x, dx) }), ...(y && { y: offsetTrack(y, dy) }) };
    return { ...layer, x: offsetCoordinate(layer.x, dx), y: offsetCoordinate(layer.y, dy), tracks };
  });
}

function offsetTrack(track: Track, delta: number): Track {
  return track.map((key) => ({ ...key, value: offsetCoordinate(key.value, delta) }));
}

function offsetCoordinate(value: number, delta: number): number {
  return clamp(value + delta, ...propertyRanges.x);
}
