/*
 * Describes for each provider how its list of fonts is read and how a face turns into addresses.
 * `readFamilies` checks the answer with a zod schema, which throws when the shape doesn't fit, and
 * brings it into the common form of `ServiceFamily`. The `id` and `subsets` kept there later go
 * into `styleSheet` or, for the one service whose file names can be built directly, into `files`.
 * The schemas stand below the table, which works because they are read only when a function is
 * called.
 */
import { z } from 'zod';
import type { FontFace } from '../fontStyles';
import type { OnlineFontProvider } from '../manager/FontFile';
import { subsetsForText } from './subsetsForText';

/** A family as a service lists it. */
export interface ServiceFamily {
  readonly name: string;
  /** In its addresses. */
  readonly id: string;
  /**
   * Loading goes by this list: a face whose weight and slant aren't both in it gets no files.
   */
  readonly faces: readonly FontFace[];
  readonly subsets?: readonly string[];
}

/** Where an online service has its fonts, and how it tells which there are. */
export interface FontService {
  readonly list: string;
  readFamilies(answer: unknown): ServiceFamily[];
  /** A style sheet that names the files of a face. */
  styleSheet?(family: ServiceFamily, face: FontFace, characters: string): string;
  /** The files themselves, where their names can be told. */
  files?(family: ServiceFamily, face: FontFace, characters: string): string[];
}

export const fontServices: Readonly<Record<OnlineFontProvider, FontService>> = {
  google: {
    list: 'https://fonts.google.com/metadata/fonts',
    // The keys of `fonts` tell the faces: "700i" becomes weight 700, italic. Their values aren't
    // used.
    readFamilies: (answer) =>
      googleList.parse(answer).familyMetadataList.map(({ family, fonts }) => ({
        name: family,
        id: family,
        faces: Object.keys(fonts).map((face) => ({ weight: Number.parseInt(face, 10), italic: face.endsWith('i') })),
      })),
    // Weight 700 in italic gives `:ital,wght@1,700`. Without characters `text` is left out, and
    // the sheet isn't limited to certain letters.
    styleSheet: ({ id }, { weight, italic }, characters) =>
      withQuery('https://fonts.googleapis.com/css2', {
        family: `${id}:ital,wght@${Number(italic)},${weight}`,
        ...(characters && { text: characters }),
      }),
  },
  fontsource: {
    list: 'https://api.fontsource.org/v1/fonts',
    readFamilies: (answer) =>
      fontsourceList.parse(answer).map(({ family, id, weights, styles, subsets }) => ({
        name: family,
        id,
        subsets,
        faces: facesOf(weights, styles),
      })),
    // A subset must be both needed by the text and offered by the family, so that no address is
    // made for a file the list doesn't name.
    files: ({ id, subsets = [] }, { weight, italic }, characters) =>
      subsetsForText(characters)
        .filter((subset) => subsets.includes(subset))
        .map(
          (subset) =>
            `https://cdn.jsdelivr.net/fontsource/fonts/${id}@latest/${subset}-${weight}-${italic ? 'italic' : 'normal'}.ttf`,
        ),
  },
  bunny: {
    list: 'https://fonts.bunny.net/list',
    readFamilies: (answer) =>
      Object.entries(bunnyList.parse(answer)).map(([id, { familyName, weights, styles }]) => ({
        name: familyName,
        id,
        faces: facesOf(weights, styles),
      })),
    // The characters aren't sent here; `readFontFaces` picks the files by their `unicode-range`
    // afterwards.
    styleSheet: ({ id }, { weight, italic }) =>
      withQuery('https://fonts.bunny.net/css', { family: `${id}:${weight}${italic ? 'i' : ''}` }),
  },
  fontshare: {
    list: 'https://api.fontshare.com/v2/fonts?limit=1000',
    readFamilies: (answer) =>
      fontshareList.parse(answer).fonts.map(({ name, slug, styles }) => ({
        name,
        id: slug,
        faces: styles.map(({ weight, is_italic }) => ({ weight: weight.weight, italic: is_italic })),
      })),
    // Italic is asked for as the weight plus one: 400 becomes 401.
    styleSheet: ({ id }, { weight, italic }) =>
      withQuery('https://api.fontshare.com/v2/css', { 'f[]': `${id}@${weight + Number(italic)}` }),
  },
};

const googleList = z.object({
  familyMetadataList: z.array(z.object({ family: z.string(), fonts: z.record(z.string(), z.unknown()) })),
});
const weightsAndStyles = { weights: z.array(z.number()), styles: z.array(z.string()) };
const fontsourceList = z.array(
  z.object({ family: z.string(), id: z.string(), subsets: z.array(z.string()), ...weightsAndStyles }),
);
const bunnyList = z.record(z.string(), z.object({ familyName: z.string(), ...weightsAndStyles }));
const fontshareList = z.object({
  fonts: z.array(
    z.object({
      name: z.string(),
      slug: z.string(),
      styles: z.array(z.object({ weight: z.object({ weight: z.number() }), is_italic: z.boolean() })),
    }),
  ),
});

/**
 * Pairs each style with each weight: 400 and 700 with "normal" and "italic" make four faces. A
 * style other than "italic" counts as upright.
 */
function facesOf(weights: readonly number[], styles: readonly string[]): FontFace[] {
  return styles.flatMap((style) => weights.map((weight) => ({ weight, italic: style === 'italic' })));
}

function withQuery(address: string, values: Record<string, string>): string {
  // `URLSearchParams` encodes the values, so spaces in a family's name and keys such as `f[]`
  // can't break the address.
  return `${address}?${new URLSearchParams(values)}`;
}
