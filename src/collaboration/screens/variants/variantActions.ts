/*
 * Carries out the panel's variant actions by asking the server. Preview and edit then build a
 * project from the answer and the session's snapshot, and put it into the panel's store. Apply
 * depends on an earlier preview, which is where its expected versions come from.
 */
import { compositionAsProject } from '#animation/document';
import { variantHome, variantInPlace } from '#collaboration/document';
import type { ActionsOn } from '../panel/CollaborationPanelAction';
import type { PanelParts } from '../panel/PanelServices';
import { checkNothingPending, tellOfWayBack } from '../panel/projectActions';
import { savedName } from '../saved/savedName';
import { variantToEdit } from './variantProject';

/** Other versions of a layer. The project changes only through the session, after the server has applied one. */
export function variantActions({ session, services, store, ask }: PanelParts): ActionsOn<'variant'> {
  /** What a preview was made of. The server refuses to apply a variant to something newer. */
  const seen = new Map<string, { expectedRevision: number; expectedVariantVersion: number }>();
  return {
    async 'variant.create'({ name, scope }) {
      checkNothingPending(session);
      await ask('POST /variants', { body: { name, scope } });
    },
    async 'variant.preview'({ id }) {
      const variant = await ask('GET /variants/:id', { id });
      // Read after the answer has come, and from one snapshot, so that the remembered revision
      // belongs to the very project that the preview is built on.
      const { project, room } = session.getSnapshot();
      const inPlace = variantInPlace(project, variant.scope, variant.savedLayer);
      if (!inPlace) throw new Error('Слой удалён. Вариант сохранён в истории.');
      // Previewed at revision 12 and version 3, a variant is applied with 12 and 3 even if the
      // session has moved on to 13. Another preview replaces the pair.
      seen.set(id, { expectedRevision: room.revision, expectedVariantVersion: variant.version });
      const shown = compositionAsProject(inPlace, variantHome(project, variant.scope));
      store.setState({ preview: { name: savedName(variant), project: shown } });
    },
    async 'variant.apply'({ id }) {
      checkNothingPending(session);
      const expected = seen.get(id);
      if (!expected) throw new Error('Сначала откройте предпросмотр варианта.');
      const outcome = await ask('POST /variants/:id/apply', { id, body: expected });
      tellOfWayBack(services, outcome);
    },
    async 'variant.edit'({ id }) {
      const variant = await ask('GET /variants/:id', { id });
      const project = variantToEdit(variant, session.getSnapshot().project);
      // Comes after the request and the building of the project, so a failed request neither
      // pauses nor opens anything.
      services.onPause();
      store.setState({ variantEditor: { variant, project, error: '', isSaving: false } });
    },
    'variant.delete': ({ id }) => ask('DELETE /variants/:id', { id }),
  };
}
