/*
 * Connects the publishing form of a package to the studio. The form comes from a room that is
 * loaded on demand, and it is told whose account is in use and whether publications are reviewed.
 */
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { RoomDialog } from './RoomDialog';

/** The form with which a plugin or an add-on reaches the catalogue. */
export function PackagePublishDialog({ about: { kind, value } }: { about: Overlays['packagePublish'] }) {
  const { pages, community } = useStudio();
  // Serves as the form's key: once the origin, the user or the epoch changes, the form is built
  // anew and nothing typed under the former account stays in it.
  const owner = useStudio(({ account }) => `${account.origin}:${account.user?.id}:${account.epoch}`);
  const isReviewed = useStudio(({ serverConfig }) => serverConfig.reviewsPublications === true);
  return (
    <RoomDialog room="packageScreens">
      {({ PackagePublishForm }) => (
        <PackagePublishForm
          key={owner}
          kind={kind}
          value={value}
          isReviewed={isReviewed}
          onClose={() => pages.closeOverlay('packagePublish')}
          onPublished={community.packagePublished}
        />
      )}
    </RoomDialog>
  );
}
