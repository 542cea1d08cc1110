/** A title as a file name without its ending: what some system forbids in names becomes "_". */
export function fileBaseName(title: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are forbidden in names too
  return title.replace(/[<>:"/\\|?*\u0000-\u001f]/g, '_') || 'animation';
}

/** What people call the content of a file: its name without the ending. */
export function fileTitle({ name }: Pick<File, 'name'>): string {
  return name.replace(/\.[^.]*$/, '');
}

/** Whether a file is a design of Figma, which its name alone tells: its first bytes are those of any archive. */
export function isFigFile({ name }: Pick<File, 'name'>): boolean {
  return /\.fig$/i.test(name);
}
