/** The beginning of the name, at most `length` UTF-16 units long, cut between two characters as a reader sees them. */
export function cutName(name: string, length: number): string {
  if (name.length <= length) return name;
  const characters = new Intl.Segmenter().segment(name.slice(0, length + 1));
  return name.slice(0, characters.containing(length)?.index);
}
