import { cutName } from '#basics';
import type { TimelineParticipant } from '../panel/TimelineOwner';

export type PlacedParticipant = TimelineParticipant & { readonly frame: number };

/** What the ruler has room for of a name. */
export const shortName = (name: string) => cutName(name, 10);

/** The participants whose names would cover each other, in groups that stand in a row where the first one is. */
export function besideEachOther(
  participants: readonly PlacedParticipant[],
  pixelsPerFrame: number,
): readonly (readonly PlacedParticipant[])[] {
  const groups: PlacedParticipant[][] = [];
  let end = Number.NEGATIVE_INFINITY;
  for (const participant of participants.toSorted((a, b) => a.frame - b.frame)) {
    const place = participant.frame * pixelsPerFrame;
    if (place < end) groups.at(-1)?.push(participant);
    else groups.push([participant]);
    end = Math.max(end, place) + edges + shortName(participant.name).length * letter;
  }
  return groups;
}

/** Pixels beside a name, and of a letter at most on average. */
const edges = 16;
const letter = 7;
