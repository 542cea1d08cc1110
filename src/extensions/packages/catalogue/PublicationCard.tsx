/*
 * Draws a publication as a card with an install button and a bookmark. It keeps no state of its
 * own: clicks go to the catalogue, which puts the chosen publication in its store for the details
 * or asks the server to save it. The rest of the props pass unchanged to the install button.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { useStore } from 'zustand';
import { publicationStatusLabel } from '#extensions/community';
import { PackageCard } from '#extensions/plugins/ui';
import { authorDisplayName, translate } from '#platform';
import { IconButton } from '#platform/ui';
import { InstallButton, type ShownPublication } from './InstallButton';
import { packageIcons, publishedAgeLine } from './publicationTexts';

/** One publication among others; on one's own it says whether others see it. */
export function PublicationCard({ isOwn, ...shown }: ShownPublication & { isOwn: boolean }) {
  const { catalogue, kind, publication } = shown;
  const { name, author, version, description, saved, status = 'approved', correction } = publication;
  // A correction goes before the status, so an approved publication with a pending correction is
  // labelled by the correction. A missing status counts as approved.
  const maker = isOwn ? publicationStatusLabel(correction ?? status) : authorDisplayName(author);
  // Selecting a boolean lets the card render again only when work begins or ends, whichever
  // publication it is for.
  const isBusy = useStore(catalogue.store, (state) => state.busy !== null);
  const Icon = packageIcons[kind];
  return (
    <PackageCard
      icon={<Icon />}
      name={name}
      maker={`${maker} · ${version}`}
      description={description}
      {...(kind === 'extension' && { age: publishedAgeLine(publication) })}
      onOpen={() => catalogue.openDetails(publication)}
    >
      <InstallButton {...shown} />
      <IconButton
        label={translate(saved ? 'Убрать из сохранённых' : 'Сохранить')}
        active={saved}
        disabled={isBusy}
        onClick={() => catalogue.toggleSaved(publication)}
      >
        <BookmarkSimpleIcon weight={saved ? 'fill' : 'regular'} />
      </IconButton>
    </PackageCard>
  );
}
