export type FileKind = 'svg' | 'json' | 'sticker' | 'afterEffects' | 'picture' | 'video';

interface FileKindRow {
  kind: FileKind;
  endings: readonly string[];
  types: readonly string[];
  /** How the content begins, each byte as one character; a dot stands for those that have no sign. */
  opening: RegExp;
}

/** Everything that people can bring along. */
export const fileKinds: readonly FileKindRow[] = [
  {
    kind: 'svg',
    endings: ['.svg'],
    types: ['image/svg+xml'],
    opening: /^(\xef\xbb\xbf)?\s*<(\?xml|!--|!doctype svg|svg)/i,
  },
  { kind: 'json', endings: ['.json'], types: ['application/json'], opening: /^(\xef\xbb\xbf)?\s*\{/ },
  { kind: 'sticker', endings: ['.tgs'], types: ['application/x-tgsticker'], opening: /^.\x8b/s },
  { kind: 'afterEffects', endings: ['.aep'], types: [], opening: /^RIF[XF].{4}Egg!/s },
  {
    kind: 'picture',
    endings: ['.png', '.jpg', '.jpeg', '.webp'],
    types: ['image/png', 'image/jpeg', 'image/webp'],
    opening: /^(\x89PNG|\xff\xd8\xff|RIFF.{4}WEBP)/s,
  },
  {
    kind: 'video',
    endings: ['.mp4', '.mov', '.webm'],
    types: ['video/mp4', 'video/quicktime', 'video/webm'],
    opening: /^(.{4}(ftyp|moov|wide|mdat)|.E\xdf\xa3)/s,
  },
];

/** What a file should hold by its name or its type; nothing for files that the studio doesn't read. */
export function fileKindByName({ name, type }: Pick<File, 'name' | 'type'>): FileKind | undefined {
  const lowerName = name.toLowerCase();
  return fileKinds.find(({ endings, types }) => types.includes(type) || endings.some((end) => lowerName.endsWith(end)))
    ?.kind;
}
