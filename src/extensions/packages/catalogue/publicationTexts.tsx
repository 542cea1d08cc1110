/*
 * Supplies the catalogue's icon for each package kind and the age line of a published plugin.
 */
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import type { PackagePublication } from '#cloud';
import { ageLine, defaultAgePolicy, parseAgePolicy } from '#extensions/plugins';

export const packageIcons = { extension: PuzzlePieceIcon, addon: PackageIcon };

/** For whom a published plugin is. */
export function publishedAgeLine({ agePolicy }: PackagePublication): string {
  // A policy that can't be parsed gets the default policy's line, so the caller isn't met with
  // that error.
  try {
    return ageLine(parseAgePolicy(agePolicy));
  } catch {
    return ageLine(defaultAgePolicy);
  }
}
