import {
  type AnimationProject,
  type Layer,
  plainSourceTime,
  type SourceTime,
  trimLayerStartAt,
  withMotionsAt,
} from '#animation/document';

/**
 * The layer with a start that the user has given, to which its ready entrance goes along. A scene may come to begin earlier than it had anything to show; a
 * later start after that cuts nothing off before the place where it began at first.
 */
export function withNewStart(layer: Layer, start: number, view: AnimationProject): Layer {
  const { inPoint, sourceTime = plainSourceTime } = layer;
  const given = givenStarts.get(sourceTime);
  const before = given?.start === inPoint ? given.before : { inPoint, sourceTime };
  const moved = withMotionsAt(layer, 'in', start, view.fps);
  const started = trimLayerStartAt(layer.compositionId ? { ...moved, ...before } : moved, start, view);
  if (started.sourceTime) givenStarts.set(started.sourceTime, { start, before });
  return started;
}

/** By the source times that came from given starts, how the scene began before the first of them. */
const givenStarts = new WeakMap<SourceTime, { start: number; before: { inPoint: number; sourceTime: SourceTime } }>();
