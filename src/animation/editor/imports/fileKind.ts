export type FileKind = 'svg' | 'project' | 'image' | 'video';

/** What a file may hold, by its name or its type; nothing for files that the editor doesn't take. */
export function fileKind({ name, type }: Pick<File, 'name' | 'type'>): FileKind | undefined {
  return kinds.find(({ ending, types }) => ending.test(name) || types.includes(type))?.kind;
}

const kinds: readonly { kind: FileKind; ending: RegExp; types: readonly string[] }[] = [
  { kind: 'svg', ending: /\.svg$/i, types: ['image/svg+xml'] },
  { kind: 'project', ending: /\.(json|tgs)$/i, types: ['application/json'] },
  { kind: 'image', ending: /\.(png|jpe?g|webp)$/i, types: ['image/png', 'image/jpeg', 'image/webp'] },
  { kind: 'video', ending: /\.(mp4|mov|webm)$/i, types: ['video/mp4', 'video/quicktime', 'video/webm'] },
];
