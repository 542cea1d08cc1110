/*
 * Turns the shared part of the editor's state into the record that the timeline draws, with ticks
 * changed into frames. The returned function remembers its last result and builds a new one only
 * when one of its three inputs is another object or value. The callbacks in the record lead back
 * into the editor, mostly by `followParticipantView`.
 */
import type { TimelineCollaboration } from '#animation/timeline/ui';
import { authorDisplayName } from '#platform';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';
import { followParticipantView } from './followParticipantView';
import { ticksPerFrame } from './presenceOf';

/** Gives what the timeline shows of the others in a shared project: the same record for as long as that stays the same. */
export function timelineOfOthers(editor: Editor): (state: AnimationEditorState) => TimelineCollaboration | undefined {
  let last: TimelineCollaboration | undefined;
  let lastOf: readonly unknown[] = [];
  return (state) => {
    const { shared, compositionId, followView } = state;
    // Whatever `describe` reads from the state has to be listed here, or the timeline would keep
    // showing an old record.
    const next = [shared, compositionId, followView];
    if (next.every((value, k) => value === lastOf[k])) return last;
    lastOf = next;
    last = shared ? describe(editor, state, shared) : undefined;
    return last;
  };
}

function describe(
  editor: Editor,
  { compositionId, followView }: AnimationEditorState,
  { participants, comments }: NonNullable<AnimationEditorState['shared']>,
): TimelineCollaboration {
  // Participants are left out by user, not by connection, so the same user's other windows don't
  // show up either.
  const userId = editor.services.session?.userId;
  // An anchor without a composition counts as null and shows only where the open composition's id
  // is null, too.
  const commentsHere = comments.filter(
    ({ resolved, anchor }) => !resolved && (anchor.compositionId ?? null) === compositionId,
  );
  return {
    compositionId,
    participants: participants
      .filter(({ user }) => user.id !== userId)
      .map(({ connectionId, user, color, state }) => ({
        id: connectionId,
        userId: user.id,
        name: authorDisplayName(user, 'Участник'),
        color,
        compositionId: state.compositionId ?? null,
        frame: state.timeTick / ticksPerFrame,
        selectedLayerId: state.selectedLayerId ?? null,
        ...(state.property && { property: state.property }),
      })),
    comments: commentsHere.map(({ id, anchor, text }) => ({ id, frame: anchor.timeTick / ticksPerFrame, text })),
    followView,
    // A user with several connections is followed to the first of them; an unknown id does
    // nothing.
    onJump(userId) {
      const participant = participants.find(({ user }) => user.id === userId);
      if (participant) followParticipantView(editor, participant.state);
    },
    onComment(commentId) {
      const anchor = comments.find(({ id }) => id === commentId)?.anchor;
      if (!anchor) return;
      // Starts from the store's present `shared`, which may have become null since this record was
      // made and then stays null.
      editor.store.setState(({ shared }) => ({ shared: shared && { ...shared, selectedCommentId: commentId } }));
      const { timeTick, layerId: selectedLayerId = null } = anchor;
      // A comment's place has neither a panel nor `playing`, so the jump shows the timeline panel
      // and stops playback.
      followParticipantView(editor, { compositionId, timeTick, selectedLayerId });
    },
    // From the store, `presenceOf` passes this view on to the others.
    onViewChange: (timelineView) => editor.store.setState({ timelineView }),
  };
}
