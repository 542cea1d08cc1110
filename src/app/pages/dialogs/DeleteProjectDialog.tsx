/*
 * Asks for confirmation and words the question by where the project's copies are. The order of the
 * cases matters: a project that is gone elsewhere names no place, then a conflict names this
 * device, and only then does being signed in add the account.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { DeletionDialog } from '#platform/ui';
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';

/** Asks before a project is deleted, and says from where. */
export function DeleteProjectDialog({ about: project }: { about: Overlays['deleteTarget'] }) {
  const { pages, cards } = useStudio();
  const [isDeleting, setDeleting] = useState(false);
  const place = useStudio(({ conflictIds, account }) => {
    // The last copy there is goes for good.
    if (project.isGone) return '';
    // Comes before the account check, so a signed-in user isn't told that the account's copy goes
    // too.
    if (conflictIds.has(project.id)) return ' только на этом устройстве';
    return account.user ? ' и аккаунта' : '';
  });

  // Passes no project along; confirmDeletion takes none. The buttons stay busy until it settles.
  async function remove(): Promise<void> {
    setDeleting(true);
    await cards.confirmDeletion();
    setDeleting(false);
  }

  return (
    <DeletionDialog
      title={translate('Удалить проект?')}
      busy={isDeleting}
      onDelete={remove}
      onClose={() => pages.closeOverlay('deleteTarget')}
    >
      <p>
        {translate('«') + project.title + translate('» будет удалён из ваших проектов')}
        {translate(place)}
        {translate('. Это нельзя отменить')}
        {translate('. Скачанную копию файла можно импортировать снова.')}
      </p>
    </DeletionDialog>
  );
}
