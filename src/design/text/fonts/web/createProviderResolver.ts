import type { FontFace } from '../fontStyles';
import type { OnlineFontProvider } from '../manager/FontFile';
import type { FontFetch } from '../manager/WebFonts';
import { fontServices, type ServiceFamily } from './fontServices';
import { readFontFaces } from './readFontFaces';

/** What one online service has. */
export interface ProviderResolver {
  readonly families: readonly string[];
  facesOf(family: string): readonly FontFace[];
  /** The addresses of the files with these characters; none when the service lacks the face. */
  filesOf(family: string, face: FontFace, characters: string, signal?: AbortSignal): Promise<string[]>;
}

/** Asks a service for the list of its fonts, which all answers go by. */
export async function createProviderResolver(
  provider: OnlineFontProvider,
  fetchRemote: FontFetch,
): Promise<ProviderResolver> {
  const service = fontServices[provider];
  const listed = await readText(fetchRemote, service.list);
  // One of the services guards its list against being run as a script.
  const families = service.readFamilies(JSON.parse(listed.replace(/^\)\]\}'/, '')));
  const byName = new Map<string, ServiceFamily>(families.map((family) => [family.name, family]));
  return {
    families: families.map(({ name }) => name),
    facesOf: (family) => byName.get(family)?.faces ?? [],
    async filesOf(name, face, characters, signal) {
      const family = byName.get(name);
      const isOffered = family?.faces.some(({ weight, italic }) => weight === face.weight && italic === face.italic);
      if (!family || !isOffered) return [];
      const sheet = service.styleSheet?.(family, face, characters);
      return sheet
        ? readFontFaces(await readText(fetchRemote, sheet, signal), characters)
        : (service.files?.(family, face, characters) ?? []);
    },
  };
}

async function readText(fetchRemote: FontFetch, address: string, signal?: AbortSignal): Promise<string> {
  const response = await fetchRemote(address, signal ? { signal } : {});
  if (!response.ok) throw new Error(`${new URL(address).host} doesn't answer.`);
  return new TextDecoder().decode(await response.arrayBuffer());
}
