/*
 * Maps the panel's invitation, membership, following and view actions to server requests, session
 * calls or jumps. Invitations are also mirrored in the panel's store, and only once the server has
 * answered, so a failed request leaves the list as it was.
 */
import { compositionAt, ticksPerFrame } from '#collaboration/document';
import type { PresenceState } from '#collaboration/session';
import { invitationLink } from '../library/invitationToken';
import type { ActionsOn } from '../panel/CollaborationPanelAction';
import type { PanelParts } from '../panel/PanelServices';

/** Who takes part, who may come, and whose view is shown. */
export function peopleActions({
  session,
  services,
  store,
  ask,
}: PanelParts): ActionsOn<'invite' | 'member' | 'follow' | 'view'> {
  /** Goes to where a participant is; `change` may take another moment. */
  function jump(userId: string, change: (state: PresenceState, fps: number) => PresenceState) {
    // The snapshot is read at the moment of the click. Someone who has no window open by then is
    // passed over silently, while a deleted composition throws.
    const { participants, project } = session.getSnapshot();
    const state = participants.find(({ user }) => user.id === userId)?.state;
    if (!state) return;
    const composition = compositionAt(project, state.compositionId);
    if (!composition) throw new Error('Исходная композиция удалена.');
    services.onJump(change(state, composition.fps));
  }

  return {
    async 'invite.create'({ role }) {
      // The token is taken out of the stored entry and lives on only inside `url`. New links go
      // first.
      const { token, ...invite } = await ask('POST /invites', { body: { role } });
      const url = invitationLink(session.origin, token);
      store.setState(({ invites }) => ({ invites: [{ ...invite, url }, ...invites] }));
    },
    // The list is filtered from its state after the wait, so links added meanwhile stay.
    async 'invite.revoke'({ id }) {
      await ask('DELETE /invites/:id', { id });
      store.setState(({ invites }) => ({ invites: invites.filter((invite) => invite.id !== id) }));
    },
    'member.role': ({ userId, role }) => ask('PUT /members/:userId', { userId, body: { role } }),
    'member.remove': ({ userId }) => ask('DELETE /members/:userId', { userId }),
    'follow.start': ({ userId }) => session.follow(userId),
    'follow.stop': () => session.follow(null),
    'follow.policy': ({ policy }) => session.setFollowPolicy(policy),
    'view.jump': ({ userId }) => jump(userId, (state) => state),
    'view.layer': ({ userId }) =>
      jump(userId, (state, fps) => ({
        ...state,
        timeTick: Math.round(services.context.getState().time * fps * ticksPerFrame),
        playing: false,
      })),
  };
}
