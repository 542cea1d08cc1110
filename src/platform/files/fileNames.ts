/** A title as a file name without its ending: what some system forbids in names is replaced. */
export function fileBaseName(title: string, replacement: '_' | '-' = '_'): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are forbidden in names too
  return title.replace(/[<>:"/\\|?*\u0000-\u001f]/g, replacement) || 'animation';
}

/** What people call the content of a file: its name without the ending. */
export function fileTitle({ name }: Pick<File, 'name'>): string {
  return name.replace(/\.[^.]*$/, '');
}

/** Whether a file is called as designs of Figma are. */
export function isFigFile({ name }: Pick<File, 'name'>): boolean {
  return /\.fig$/i.test(name);
}
