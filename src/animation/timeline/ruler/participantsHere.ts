import type { TimelineCollaboration } from '../panel/TimelineOwner';
import type { PlacedParticipant } from './besideEachOther';

/** The others who are at some time of the composition that shows. */
export function participantsHere({ participants, compositionId }: TimelineCollaboration): PlacedParticipant[] {
  return participants.filter(
    (other): other is PlacedParticipant => other.compositionId === compositionId && Number.isFinite(other.frame),
  );
}
