import { textMatches } from '#basics';
import type { AddonPack } from '#extensions/addons';
import { translate } from '#platform';
import type { StudioState } from '../StudioState';

/** The packs that the community page lists for its search and its tab. */
export function listedAddons({ addons, searchText, communityTab }: StudioState): AddonPack[] {
  return addons.packs.filter((pack) => {
    const { id, name } = pack.metadata;
    if (communityTab === 'saved' && !addons.saved.includes(id)) return false;
    if (communityTab === 'yours' && addons.builtIn.includes(id)) return false;
    return textMatches(`${name} ${addonDescription(addons, pack)}`, searchText);
  });
}

/** A pack's description; those that ship with the studio are translated. */
export function addonDescription({ builtIn }: StudioState['addons'], { metadata }: AddonPack): string {
  return builtIn.includes(metadata.id) ? translate(metadata.description) : metadata.description;
}
