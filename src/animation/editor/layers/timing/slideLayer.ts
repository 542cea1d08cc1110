import { clamp, frameIndexAt, type Layer, mapTracks, snapToFrame, sortedByTime, type Track } from '#animation/document';
import type { EditorState } from '../../EditorState';

/** The layer moved in time with all its keys until one of its ends is at the playhead; nothing when that changes nothing. */
export function slideLayer(layer: Layer, edge: 'in' | 'out', { time, view }: EditorState): Layer | undefined {
  const { fps, duration } = view;
  const at = frameIndexAt(time, fps) / fps;
  const length = Math.max(1 / fps, layer.outPoint - layer.inPoint);
  const inPoint = clamp(edge === 'in' ? at : at - length, 0, Math.max(0, duration - length));
  const delta = inPoint - layer.inPoint;
  if (Math.abs(delta) < 1e-6) return undefined;

  const slide = (track: Track): Track => {
    // Keys that come to lie on one frame become one, the last of them.
    const keys = new Map(track.map((key) => [snapToFrame(key.time + delta, fps, duration), key]));
    return sortedByTime([...keys].map(([slidTime, key]) => ({ ...key, time: slidTime })));
  };
  return {
    ...layer,
    inPoint,
    outPoint: Math.min(duration, inPoint + length),
    tracks: mapTracks(layer.tracks, slide),
    ...(layer.effects && {
      effects: layer.effects.map((effect) => ({ ...effect, tracks: mapTracks(effect.tracks, slide) })),
    }),
  };
}
