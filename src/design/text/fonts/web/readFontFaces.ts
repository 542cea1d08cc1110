/** The addresses of the font files in a style sheet that have one of the characters, or all of them without any. */
export function readFontFaces(styleSheet: string, characters: string): string[] {
  const files = Array.from(styleSheet.matchAll(/@font-face\s*{([^}]*)}/g), ([, face]) => face)
    .filter((face) => hasAnyOf(face, characters))
    .flatMap((face) => preferredFile(face) ?? []);
  return [...new Set(files)];
}

/** The file to load of a font face. Formats that the drawing library reads without unpacking come first. */
function preferredFile(face: string): string | undefined {
  const sources = Array.from(
    face.matchAll(/url\(\s*["']?([^"')]+)["']?\s*\)(?:\s*format\(\s*["']?([^"')]+))?/g),
    ([, address, format = '']) => ({ address: address.replace(/^\/\//, 'https://'), format }),
  );
  const rank = ({ format }: { format: string }) => {
    const index = ['truetype', 'opentype', 'woff2', 'woff'].indexOf(format);
    return index < 0 ? 4 : index;
  };
  return sources.sort((one, other) => rank(one) - rank(other))[0]?.address;
}

function hasAnyOf(face: string, characters: string): boolean {
  const [, ranges] = /unicode-range:([^;]*)/i.exec(face) ?? [];
  if (!ranges || !characters) return true;
  const codes = Array.from(characters, (character) => character.codePointAt(0) ?? 0);
  return Array.from(ranges.matchAll(/U\+([\dA-F]+)(?:-([\dA-F]+))?/gi)).some(([, from, to = from]) =>
    codes.some((code) => code >= Number.parseInt(from, 16) && code <= Number.parseInt(to, 16)),
  );
}
