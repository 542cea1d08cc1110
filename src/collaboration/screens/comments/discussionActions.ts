import { compositionAt } from '#collaboration/document';
import type { ActionsOn } from '../panel/CollaborationPanelAction';
import type { PanelParts } from '../panel/PanelServices';

/** What people say about the project. */
export function discussionActions({ session, services, store, ask }: PanelParts): ActionsOn<'comment' | 'discussion'> {
  return {
    'comment.add': ({ text, anchor }) => ask('/comments', 'POST', { text, anchor }),
    'comment.reply': ({ id, text }) => ask(`/comments/${encodeURIComponent(id)}/replies`, 'POST', { text }),
    'comment.resolve': ({ id, resolved }) => ask(`/comments/${encodeURIComponent(id)}`, 'PUT', { resolved }),
    'comment.jump'({ id }) {
      const anchor = store.getState().comments.find((comment) => comment.id === id)?.anchor;
      if (!anchor) return;
      const { compositionId = null, timeTick, layerId: selectedLayerId = null } = anchor;
      if (!compositionAt(session.getSnapshot().project, compositionId))
        throw new Error('Исходная композиция удалена. Комментарий сохранён.');
      services.onJump({ compositionId, timeTick, selectedLayerId });
    },
    'discussion.report': ({ kind, id, reason }) =>
      ask(`/discussion/${kind}/${encodeURIComponent(id)}/report`, 'POST', { reason }),
    'discussion.delete': ({ kind, id }) => ask(`/discussion/${kind}/${encodeURIComponent(id)}`, 'DELETE'),
    'discussion.block': ({ userId, blocked }) =>
      ask(`/discussion-blocks/${encodeURIComponent(userId)}`, 'PUT', { blocked }),
  };
}
