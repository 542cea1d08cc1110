/** What people call the content of a file: its name without the ending. */
export function fileTitle({ name }: Pick<File, 'name'>): string {
  return name.replace(/\.[^.]*$/, '');
}
