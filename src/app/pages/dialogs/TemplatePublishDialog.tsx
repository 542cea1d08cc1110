/*
 * Connects the template form to the studio's community service, which keeps the draft outside the
 * form. Each change is reported back under the project, so closing the dialog does not lose what
 * was typed.
 */
import { identityOf } from '../../studio/AccountContext';
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { RoomDialog } from './RoomDialog';

/** The form with which a project becomes a template in the feed. It begins with what was typed the last time. */
export function TemplatePublishDialog({ about: project }: { about: Overlays['templatePublish'] }) {
  const { pages, community } = useStudio();
  // Part of the form's key together with the project's id, so that another account or another
  // project gets a fresh form that reads its own initial values.
  const identity = useStudio(({ account }) => identityOf(account));
  // Anything but an explicit `true`, a missing setting included, counts as not reviewed.
  const isReviewed = useStudio(({ serverConfig }) => serverConfig.reviewsPublications === true);
  const draft = community.draftFor(project);
  return (
    <RoomDialog room="extensionScreens">
      {({ TemplatePublishForm }) => (
        <TemplatePublishForm
          key={`${identity}:${project.id}`}
          project={project}
          isReviewed={isReviewed}
          {...(draft && { initial: draft })}
          onDraft={(changed) => community.keepDraft(project, changed)}
          onClose={() => pages.closeOverlay('templatePublish')}
          onEdit={community.editTemplate}
          onPublish={community.onPublish}
        />
      )}
    </RoomDialog>
  );
}
