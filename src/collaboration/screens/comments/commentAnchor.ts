import type { PanelContext } from '#animation/editor/ui';
import { ticksPerFrame } from '#collaboration/document';
import type { CommentAnchor } from '../panel/CollaborationRecords';

interface AnchorChoices {
  onLayer: boolean;
  onKey: boolean;
  /** Where an interval ends, in seconds, as it was typed; "" for a moment. */
  end: string;
}

/** Where a new comment belongs; undefined while its end is no time or lies before its start. */
export function commentAnchor(
  { compositionId, time, fps, layerId, keyframeId }: PanelContext,
  { onLayer, onKey, end }: AnchorChoices,
): CommentAnchor | undefined {
  const ticksPerSecond = fps * ticksPerFrame;
  const timeTick = Math.round(time * ticksPerSecond);
  const endTick = end.trim() ? Math.round(Number(end) * ticksPerSecond) : undefined;
  if (endTick !== undefined && !(Number.isFinite(endTick) && endTick >= timeTick)) return undefined;
  return {
    compositionId,
    timeTick,
    ...(endTick !== undefined && { endTick }),
    ...(onLayer && layerId && { layerId, ...(onKey && keyframeId && { keyframeId }) }),
  };
}
