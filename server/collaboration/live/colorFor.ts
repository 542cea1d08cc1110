import type { Connection } from './Connection';

/** All are told apart on light and on dark ground. */
const colors = [
  '#e5484d',
  '#3e63dd',
  '#30a46c',
  '#f76b15',
  '#8e4ec6',
  '#0090ff',
  '#d6409f',
  '#12a594',
  '#ad7f58',
  '#6e56cf',
  '#ab6400',
  '#5b8def',
];

/** The windows of one user have one colour, which nobody else in the room has while there are enough. */
export function colorFor(userId: string, connections: Iterable<Connection>): string {
  const taken = new Set<string>();
  for (const { user, color } of connections) {
    if (user.id === userId) return color;
    taken.add(color);
  }
  return colors.find((color) => !taken.has(color)) ?? colors[taken.size % colors.length];
}
