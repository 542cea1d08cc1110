import { cutName } from '#basics';
import type { TimelineParticipant } from '../panel/TimelineOwner';

export type PlacedParticipant = TimelineParticipant & { readonly frame: number };

/** What the ruler has room for of a name. */
export const shortName = (name: string) => cutName(name, 10);

/** With more people, names would cover the whole ruler. */
export const mostNamed = 6;

/** The participants whose marks would cover each other, in groups that stand in a row where the first one is. */
export function besideEachOther(
  participants: readonly PlacedParticipant[],
  pixelsPerFrame: number,
): readonly (readonly PlacedParticipant[])[] {
  const groups: PlacedParticipant[][] = [];
  const hasNames = participants.length <= mostNamed;
  let end = Number.NEGATIVE_INFINITY;
  for (const participant of participants.toSorted((a, b) => a.frame - b.frame)) {
    const place = participant.frame * pixelsPerFrame;
    if (place < end) groups.at(-1)?.push(participant);
    else groups.push([participant]);
    end = Math.max(end, place) + (hasNames ? edges + shortName(participant.name).length * letter : flag);
  }
  return groups;
}

/** Pixels beside a name, and of a letter at most on average. */
const edges = 16;
const letter = 7;
/** Pixels of a mark without a name. */
const flag = 9;
