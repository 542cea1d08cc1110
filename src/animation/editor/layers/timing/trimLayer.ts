import { frameIndexAt, type Layer, trimLayerStartAt } from '#animation/document';
import type { EditorState } from '../../EditorState';

/** The layer with one end of its time at the playhead, at least one frame long; nothing when that changes nothing. */
export function trimLayer(layer: Layer, edge: 'in' | 'out', { time, view }: EditorState): Layer | undefined {
  const { fps, duration } = view;
  const frame = 1 / fps;
  const at = frameIndexAt(time, fps) / fps;
  const end =
    edge === 'in'
      ? Math.max(0, Math.min(layer.outPoint - frame, at))
      : Math.min(duration, Math.max(layer.inPoint + frame, at));
  if (Math.abs(end - (edge === 'in' ? layer.inPoint : layer.outPoint)) < 1e-6) return undefined;
  return edge === 'in' ? trimLayerStartAt(layer, end) : { ...layer, outPoint: end };
}
