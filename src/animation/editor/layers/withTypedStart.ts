import {
  type AnimationProject,
  type Layer,
  plainSourceTime,
  type SourceTime,
  trimLayerStartAt,
} from '#animation/document';

/**
 * The layer with a start that the user has typed. A scene may come to begin earlier than it had anything to show; a later start after that cuts nothing off
 * before the place where it began at first.
 */
export function withTypedStart(layer: Layer, start: number, view: AnimationProject): Layer {
  const { inPoint, sourceTime = plainSourceTime } = layer;
  const typed = typedStarts.get(sourceTime);
  const before = typed?.start === inPoint ? typed.before : { inPoint, sourceTime };
  const started = trimLayerStartAt(layer.compositionId ? { ...layer, ...before } : layer, start, view);
  if (started.sourceTime) typedStarts.set(started.sourceTime, { start, before });
  return started;
}

/** By the source times that came from typed starts, how the scene began before the first of them. */
const typedStarts = new WeakMap<SourceTime, { start: number; before: { inPoint: number; sourceTime: SourceTime } }>();
