import type { KeyframeGroup, Layer } from '#animation/document';
import type { TimeSource } from '../panel/TimeSource';
import { useTimeSource } from '../panel/useTimeSource';
import { dockKeysOf } from './dockKeysOf';

/** The keys of a group around the playhead. Time draws the component again only when it comes to other ones. */
export function useDockKeys(layer: Layer, group: KeyframeGroup, time: TimeSource, fps: number) {
  const keysAt = (now: number) => dockKeysOf(layer, group, now, fps);
  useTimeSource(time, (now) => {
    const { isKeyed, hasPrevious, hasNext, references } = keysAt(now);
    return [isKeyed, hasPrevious, hasNext, ...references.map(({ id }) => id)].join(' ');
  });
  return keysAt(time.now());
}
