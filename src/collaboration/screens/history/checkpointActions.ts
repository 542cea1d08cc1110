import type { ActionsOn } from '../panel/CollaborationPanelAction';
import type { PanelParts } from '../panel/PanelServices';
import { checkNothingPending, tellOfWayBack } from '../panel/projectActions';
import { savedName } from '../saved/savedName';

/** Saved states of the project. The project changes only through the session, after the server has restored one. */
export function checkpointActions({ session, services, store, ask }: PanelParts): ActionsOn<'checkpoint'> {
  /** The project's revision when a checkpoint was looked at. The server refuses to replace a newer one. */
  const seen = new Map<string, number>();
  return {
    'checkpoint.create': ({ name }) => ask('POST /checkpoints', { body: { name } }),
    async 'checkpoint.preview'({ id }) {
      const { project, ...checkpoint } = await ask('GET /checkpoints/:id', { id });
      seen.set(id, session.getSnapshot().room.revision);
      store.setState({ preview: { name: savedName(checkpoint), project } });
    },
    async 'checkpoint.restore'({ id }) {
      checkNothingPending(session);
      const expectedRevision = seen.get(id);
      if (expectedRevision === undefined) throw new Error('Сначала откройте предпросмотр версии.');
      const outcome = await ask('POST /checkpoints/:id/restore', { id, body: { expectedRevision } });
      tellOfWayBack(services, outcome);
    },
    'checkpoint.delete': ({ id }) => ask('DELETE /checkpoints/:id', { id }),
  };
}
