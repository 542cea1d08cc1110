import { z } from 'zod';
import type { PresenceState } from '#collaboration/session';

/** The first message of a connection. */
export const greeting = z.object({
  type: z.literal('authenticate'),
  ticket: z.string(),
  /** What the page has yet to get a receipt for. */
  pendingOperationIds: z.array(z.string()).max(1000),
});

const largestPresence = 4000;

/** It only passes through to the others, whose pages show what they know of it. */
const presence = z.custom<PresenceState>(
  (state) =>
    z.looseObject({ compositionId: z.string().nullish(), timeTick: z.number() }).safeParse(state).success &&
    JSON.stringify(state).length <= largestPresence,
);

/** What may follow. */
export const pageMessage = z.discriminatedUnion('type', [
  z.object({ type: z.literal('operation'), operation: z.unknown() }),
  z.object({ type: z.literal('presence'), state: presence }),
  z.object({ type: z.literal('pong') }),
]);
