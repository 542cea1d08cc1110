/*
 * Downloads a publication and stores it in the editor under its community id, with one path for
 * each package kind. The extension path settles the age first, because the download takes it, and
 * then compares the downloaded policy with the one asked about before anything is stored. The
 * add-on path has no age step. Both look at the user's wish again once the download is parsed, and
 * resolve to false with nothing installed if it is gone; failures are thrown.
 */
import { getPackage, type PackagePublication } from '#cloud';
import { installAddonPack, parseAddonPack, userAuthor } from '#extensions/addons';
import {
  ageGateTexts,
  checkAgeAllowed,
  getPluginAgePolicy,
  installPlugin,
  parseAgePolicy,
  parsePluginManifest,
  type RequestAge,
  recordProvenance,
} from '#extensions/plugins';
import { authorDisplayName } from '#platform';
import type { PackageKind } from '../PackageKind';
import { communityLocalId } from './deviceCopies';

interface InstallOptions {
  requestAge: RequestAge;
  /** Whether the user still waits for it, in the same account. */
  isWanted(): boolean;
}

/** Takes a publication into the editor, or a newer state of it. False when the user gave it up. */
export const installPublication: Record<
  PackageKind,
  (publication: PackagePublication, options: InstallOptions) => Promise<boolean>
> = {
  async extension({ id }, { requestAge, isWanted }) {
    const asked = await getPluginAgePolicy(id);
    const age = isWanted() ? await requestAge(asked) : undefined;
    if (age === undefined) return false;
    checkAgeAllowed(age, asked);
    const answer = await download('extension', id, age);
    const manifest = parsePluginManifest(JSON.stringify(answer.package));
    const policy = parseAgePolicy(answer.agePolicy);
    // The age was given for the policy asked about, so a differing sha256 stops the install
    // instead of reusing that answer.
    if (policy.sha256 !== asked.sha256) throw new Error(ageGateTexts.changed);
    checkAgeAllowed(age, policy);
    if (!isWanted()) return false;
    const localId = communityLocalId(id);
    // Provenance is recorded before the plugin goes in, and the call yields the undo that the
    // catch runs if installing throws.
    const forgetAgain = await recordProvenance(localId, id, manifest, answer.publication.creators, policy);
    try {
      installPlugin({ ...manifest, id: localId });
    } catch (failure) {
      forgetAgain();
      throw failure;
    }
    return true;
  },
  async addon({ id }, { isWanted }) {
    const { package: content, publication } = await download('addon', id);
    const pack = parseAddonPack(JSON.stringify(content));
    if (!isWanted()) return false;
    const { author } = pack.metadata;
    const metadata = {
      ...pack.metadata,
      id: communityLocalId(id),
      // Who made it is "you" only on their own device.
      author: author === userAuthor ? authorDisplayName(publication.author) : author,
    };
    installAddonPack({ ...pack, metadata });
    return true;
  },
};

/**
 * The request names only the id, so the kind is compared afterwards: an add-on under an id
 * expected to be an extension throws before its content is parsed.
 */
async function download(kind: PackageKind, id: string, age?: number) {
  const answer = await getPackage(id, age);
  if (answer.publication.kind !== kind) throw new Error('Тип публикации изменился. Откройте её ещё раз.');
  return answer;
}
