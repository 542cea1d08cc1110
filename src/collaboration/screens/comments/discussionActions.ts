/*
 * Maps the panel's comment and discussion actions to what they do. Apart from the jump, each one
 * only sends a request and returns its promise, without touching the store here. The jump asks no
 * server: it looks the comment up in the store and hands its place to `onJump`.
 */
import { compositionAt } from '#collaboration/document';
import type { ActionsOn } from '../panel/CollaborationPanelAction';
import type { PanelParts } from '../panel/PanelServices';

/** What people say about the project. */
export function discussionActions({ session, services, store, ask }: PanelParts): ActionsOn<'comment' | 'discussion'> {
  return {
    'comment.add': ({ text, anchor }) => ask('POST /comments', { body: { text, anchor } }),
    'comment.reply': ({ id, text }) => ask('POST /comments/:id/replies', { id, body: { text } }),
    'comment.resolve': ({ id, resolved }) => ask('PUT /comments/:id', { id, body: { resolved } }),
    'comment.jump'({ id }) {
      // A comment that has left the store, or has no anchor, makes the jump do nothing, without an
      // error.
      const anchor = store.getState().comments.find((comment) => comment.id === id)?.anchor;
      if (!anchor) return;
      const { compositionId = null, timeTick, layerId: selectedLayerId = null } = anchor;
      // The composition can be deleted after the comment was written, so it is looked up in the
      // current snapshot before the editor is sent there.
      if (!compositionAt(session.getSnapshot().project, compositionId))
        throw new Error('Исходная композиция удалена. Комментарий сохранён.');
      services.onJump({ compositionId, timeTick, selectedLayerId });
    },
    'discussion.report': ({ kind, id, reason }) =>
      ask('POST /discussion/:kind/:id/report', { kind, id, body: { reason } }),
    'discussion.delete': ({ kind, id }) => ask('DELETE /discussion/:kind/:id', { kind, id }),
    'discussion.block': ({ userId, blocked }) => ask('PUT /discussion-blocks/:userId', { userId, body: { blocked } }),
  };
}
