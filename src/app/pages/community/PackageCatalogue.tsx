import type { PackageKind } from '#extensions/packages';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';

interface PackageCatalogueProps {
  kind: PackageKind;
  /** The publication that a link asks to show. Every link has its own request number. */
  asked?: { id: string; request: number } | null | undefined;
}

/** What others have published of one kind, for the page's search and filter. It begins anew with every account. */
export function PackageCatalogue({ kind, asked }: PackageCatalogueProps) {
  const { pages, account, community } = useStudio();
  const { user, origin, epoch } = useStudio((state) => state.account);
  const search = useStudio(({ communityTab, searchText, packageRevision }) => ({
    tab: communityTab,
    query: searchText,
    revision: packageRevision,
  }));
  return (
    <RoomPart room="packageScreens">
      {({ CommunityPackages }) => (
        <CommunityPackages
          key={`${origin}:${user?.id}:${epoch}:${kind}`}
          kind={kind}
          user={user}
          {...search}
          {...(asked && { openPublicationId: asked.id, openRequest: asked.request })}
          onPublicationOpened={community.pluginShown}
          notify={pages.notify}
          requireLogin={(savedPackageId) => account.requireLoginFor({ savedPackageId })}
        />
      )}
    </RoomPart>
  );
}
