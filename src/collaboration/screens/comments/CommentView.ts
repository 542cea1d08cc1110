import { type AnimationProject, type Layer, listAllLayers } from '#animation/document';
import { compositionAt, ticksPerFrame } from '#collaboration/document';
import type { CollaborationComment, CommentAnchor } from '../panel/CollaborationRecords';

/** A comment with what has become of the place that it is about. */
export interface CommentView extends CollaborationComment {
  /** How many ticks its composition has in a second; absent when that no longer exists. */
  readonly ticksPerSecond?: number;
  /** The composition, layer or key is gone. */
  readonly targetDeleted: boolean;
}

export function commentView(comment: CollaborationComment, project: AnimationProject): CommentView {
  const composition = compositionAt(project, comment.anchor.compositionId);
  if (!composition) return { ...comment, targetDeleted: true };
  return {
    ...comment,
    ticksPerSecond: composition.fps * ticksPerFrame,
    targetDeleted: !hasTarget(listAllLayers(project), comment.anchor), // it may have been grouped since
  };
}

function hasTarget(layers: readonly Layer[], { layerId, keyframeId }: CommentAnchor): boolean {
  if (!layerId) return true;
  const layer = layers.find(({ id }) => id === layerId);
  if (!layer || !keyframeId) return layer !== undefined;
  const tracks = [layer, ...(layer.effects ?? [])].flatMap(({ tracks }) => Object.values(tracks ?? {}));
  return tracks.some((track) => track.some(({ id }) => id === keyframeId));
}
