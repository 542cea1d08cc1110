import { z } from 'zod';
import { ifValid } from './NodeMetadataKey';

const text = z.string().catch('');
const color = z.object({ r: z.number(), g: z.number(), b: z.number(), a: z.number() });

const commentReply = z.object({
  id: z.string(),
  author: text,
  authorColor: ifValid(color),
  text,
  createdAt: text,
  deleted: z.boolean().optional(),
});

export type CommentReply = z.infer<typeof commentReply>;

/** A remark on a page, with its answers. Where it hangs on a node, its place is an offset from that node. */
export const commentThread = z
  .object({
    id: z.string(),
    pageId: z.string(),
    pageName: z.string().optional(),
    nodeId: z.string().nullish(),
    nodeName: z.string().nullish(),
    offsetX: z.number().optional(),
    offsetY: z.number().optional(),
    x: z.number().catch(0),
    y: z.number().catch(0),
    ...commentReply.omit({ id: true }).shape,
    updatedAt: text,
    resolved: z.boolean().catch(false),
    resolvedAt: z.string().nullish(),
    replies: z.array(commentReply).catch([]),
  })
  .transform((thread) => ({ ...thread, updatedAt: thread.updatedAt || thread.createdAt }));

export type CommentThread = z.infer<typeof commentThread>;
