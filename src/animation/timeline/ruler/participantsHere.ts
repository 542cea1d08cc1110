import type { TimelineCollaboration, TimelineParticipant } from '../panel/TimelineOwner';

/** The others who are at some time of the composition that shows. */
export function participantsHere({
  participants,
  compositionId,
}: TimelineCollaboration): (TimelineParticipant & { frame: number })[] {
  return participants.filter(
    (other): other is TimelineParticipant & { frame: number } =>
      other.compositionId === compositionId && Number.isFinite(other.frame),
  );
}
