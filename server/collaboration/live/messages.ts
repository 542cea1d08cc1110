import { z } from 'zod';
import { isCollaborationId, rememberedOperations } from '#collaboration/document';
import type { PresenceState } from '#collaboration/session';

/** The first message of a connection. */
export const greeting = z.object({
  type: z.literal('authenticate'),
  ticket: z.string(),
  /** The last revision of the project that the page has. */
  lastRevision: z.int().catch(0),
  /** What the page has yet to get a receipt for. */
  pendingOperationIds: z.array(z.string()).max(1000),
});

const largestPresence = 4000;

const text = z.string().nullish();
const number = z.number().nullish();
const flag = z.boolean().nullish();

/** What the pages of all others show, or follow: anything of another kind would end the project there. */
const shownState = z.looseObject({
  compositionId: text,
  timeTick: z.number(),
  selectedLayerId: text,
  property: text,
  panel: text,
  timeline: z
    .looseObject({
      zoom: number,
      centerTime: number,
      scrollTop: number,
      mode: z.enum(['layers', 'layer', 'property', 'effects']),
      property: text,
      effectId: text,
      effectParameter: text,
      curveOpen: flag,
    })
    .nullish(),
  preview: z.looseObject({ zoom: z.number() }).nullish(),
  playing: flag,
  followingUserId: text,
});

/** It passes through to the others as it is, with what a newer page may say besides. */
const presence = z.custom<PresenceState>(
  (state) => shownState.safeParse(state).success && JSON.stringify(state).length <= largestPresence,
);

/** What may follow. */
export const pageMessage = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('operation'),
    operation: z.unknown(),
    /** It stands for these, too, which the server has lost with a backup. */
    lostIds: z.array(z.string().refine(isCollaborationId)).max(rememberedOperations).optional(),
  }),
  z.object({ type: z.literal('presence'), state: presence }),
  z.object({ type: z.literal('pong') }),
]);

export type OperationMessage = Extract<z.infer<typeof pageMessage>, { type: 'operation' }>;
