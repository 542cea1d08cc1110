import type { AnimatableProperty } from '#animation/document';
import { compositionAt, ticksPerFrame } from '#collaboration/document';
import type { CollaborationSnapshot } from '#collaboration/session';
import { participantName } from './participantName';

/** One open window of somebody, with the names of what they work on. */
export interface Participant {
  /** Names the window, since one user may have several. */
  readonly id: string;
  readonly userId: string;
  readonly name: string;
  readonly color: string;
  readonly avatarUrl?: string;
  readonly compositionId: string | null;
  /** A time in frames. */
  readonly frame: number;
  /** The frame rate of the composition; absent when that no longer exists. */
  readonly fps?: number;
  readonly compositionName?: string;
  readonly selectedLayerId?: string | null;
  readonly layerName?: string;
  readonly property?: AnimatableProperty;
}

export function listParticipants({
  participants,
  project,
}: Pick<CollaborationSnapshot, 'participants' | 'project'>): readonly Participant[] {
  return participants.map(({ connectionId, user, color, state }) => {
    const { compositionId = null, timeTick = 0, selectedLayerId, property } = state;
    const composition = compositionAt(project, compositionId);
    const layer = composition?.layers.find(({ id }) => id === selectedLayerId);
    return {
      id: connectionId,
      userId: user.id,
      name: participantName(user),
      color,
      ...(user.avatarUrl && { avatarUrl: user.avatarUrl }),
      compositionId,
      frame: timeTick / ticksPerFrame,
      ...(composition && { fps: composition.fps, compositionName: composition.title }),
      ...(selectedLayerId && { selectedLayerId }),
      ...(layer && { layerName: layer.name }),
      ...(property && { property }),
    };
  });
}
