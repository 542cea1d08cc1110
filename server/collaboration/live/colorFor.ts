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

/** The windows of one user have one colour, and it is one that fewest others in the room have. */
export function colorFor(userId: string, connections: Iterable<Connection>): string {
  const users = new Map(Array.from(connections, ({ user, color }) => [user.id, color]));
  const known = users.get(userId);
  if (known) return known;
  const counts = new Map(colors.map((color) => [color, 0]));
  for (const color of users.values()) counts.set(color, (counts.get(color) ?? 0) + 1);
  const fewest = Math.min(...counts.values());
  return colors.find((color) => counts.get(color) === fewest) ?? colors[0];
}
